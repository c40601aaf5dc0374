/*
 * Builds a record around its type-erased fields and spells out its full name.
 */
#include "app/loop/Family.h"

namespace app {

// Takes ownership of the fields: dispose becomes the shared pointer's deleter and runs when the
// last copy goes.
Record::Record(const char* family, const char* name, int index, const void* fields, void (*dispose)(const void*))
    : family(family), name(name), index(index), fields(fields, dispose) {}

std::string Record::ToString() const {
    return std::string(family) + "+" + name;
}

}
