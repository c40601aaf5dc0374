// Builds the objects of a scene or template file. docs/engine.md shows the format.
#pragma once
#include "engine/scene/Settings.h"
#include <deque>

namespace engine {

struct JsonFile;

class SceneReader {
public:
    explicit SceneReader(Scope& scope) : scope(scope) {}
    // All objects first, then all settings, so that settings may name any object.
    void Read(const JsonFile& file, Object& top);

private:
    struct Source {
        const JsonFile& file;
        Object& top;
        std::vector<std::string> uses;
    };
    struct Filling {
        Component& component;
        const Json& settings;
        const Reading& reading;
    };

    void BuildFile(const JsonFile& file, Object& top);
    void Build(const Source& source, const Json& description, Object& object);
    void Include(const Node& path, Object& object);
    void BuildChildren(const Source& source, const Node& list, Object& object);
    void BuildComponents(const Source& source, const std::string& name, const Json& settings, Object& object);
    const Reading& ReadingOf(const Source& source, Object& object, std::string component = {});

    // After a complaint: templates that each hold ten of the next would never end.
    bool IsFull(const Node& where);

    Scope& scope;
    int built = 0;
    std::deque<Reading> readings;
    std::vector<Filling> fillings;
    std::vector<const JsonFile*> open;
};

}
