// The base of the catalogs' records. Unlike an ApiModel they come in families, told apart by one member; a value of it that
// this version does not know reads as the family's base.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/storage/JsonRecord.h"

namespace app::views {

using MaybeText = std::optional<std::string>;
template <class T> using MaybeList = std::optional<std::vector<T>>;

struct ApiView {
    virtual ~ApiView() = default;
    virtual void Describe(engine::JsonMembers& members) = 0;

    std::string ToJson() const;
    // For debugging.
    std::string ToString() const;
};

}
