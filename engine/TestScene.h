// A scene for a test: no window, no sound card, a clock that the test moves. Wrong files and uncaught exceptions fail the test.
#pragma once
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"

namespace engine {

class TestScene : public TestLog, public Rehearsal {
public:
    // An empty scene, in a scope of its own that searches this folder.
    explicit TestScene(const std::filesystem::path& folder = "engine/test-resources")
        : scope(OpenScope(folder)), top(scope->AddEmptyScene("Test")) {}

    // A scene file, after its first frame. Its folder is the scope's.
    TestScene(const std::filesystem::path& file, void (*addComponents)(Components&)) : scope(OpenScope(file.parent_path())) {
        if (addComponents) addComponents(components);
        top = scope->AddScene(file.filename().string());
        Frame();
    }

    // A small scene that stands in the test itself.
    Ref<Object> Load(std::string_view text) {
        const auto file = JsonFile::Parse("Inline", text);
        return file ? scope->AddScene(*file) : nullptr;
    }
    // A new object with this component.
    template <class T> T& Make(std::string name = NameOf(typeid(T))) { return top->Add(std::move(name)).Add<T>(); }
    template <class T> Ref<T> Find(Search search = Search::Active) const { return Root().FindBelow<T>(search); }
    template <class T> std::vector<Ref<T>> FindAll(Search search = Search::Active) const {
        return Root().FindAllBelow<T>(search);
    }

    Ref<Scope> scope;
    Ref<Object> top;
};

inline void PrintTo(Vector vector, std::ostream* out) {
    *out << "(" << vector.x << ", " << vector.y << ")";
}

}
