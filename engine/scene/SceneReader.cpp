/*
 * Builds objects and components from a parsed scene or template file in two passes. BuildFile and
 * Build first go through the descriptions, include templates, add children and components, and
 * apply the objects' own settings; the settings of components are only noted as fillings. Read
 * applies these once the whole tree stands. A template is built into the same object before the
 * rest of its description, so the including file has the last word.
 */
#include "engine/scene/SceneReader.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Json.h"

namespace engine {

void SceneReader::Read(const JsonFile& file, Object& top) {
    BuildFile(file, top);
    // Only now do all objects exist. A setting may refer to one that was built after its
    // component, such as a child described further down, and would not find it earlier.
    for (const Filling& filling : fillings) {
        SettingList list;
        list("enabled", filling.component.enabled);
        filling.component.Settings(list);
        list.Read(Node{filling.settings, filling.reading, ""});
    }
}

const Reading& SceneReader::ReadingOf(const Source& source, Object& object, std::string component) {
    // Callers go on using the returned reference while children add more readings, so the
    // container must not move its elements.
    return readings.emplace_back(scope, source.file.name, std::move(component), &source.top, &object);
}

void SceneReader::BuildFile(const JsonFile& file, Object& top) {
    Source source{file, top};
    if (const Json* uses = file.json->Find("uses")) {
        const Node node{*uses, ReadingOf(source, top), "uses"};
        if (uses->IsList()) engine::Read(source.uses, node);
        else engine::Read(source.uses.emplace_back(), node);
    }
    source.uses.push_back("engine");
    open.push_back(&file);
    Build(source, *file.json, top);
    open.pop_back();
}

void SceneReader::Build(const Source& source, const Json& description, Object& object) {
    const Reading& reading = ReadingOf(source, object);
    if (const Json* path = description.Find("template")) {
        Include(Node{*path, reading, "template"}, object);
        if (const Json* name = description.Find("name")) object.name = name->AsText();
    }
    Json::Members values;
    for (const auto& [key, node] : Node{description, reading, ""}.Members()) {
        if (key == "children") BuildChildren(source, node, object);
        else if (std::isupper(static_cast<unsigned char>(key[0])) || key.find("::") != std::string::npos)
            BuildComponents(source, key, node.value, object);
        else if (key != "uses" && key != "template") values.emplace_back(key, node.value);
    }
    SettingList own;
    own("name", object.name)("tag", object.tag)("layer", object.layer)("active", object.activeSelf);
    own("at", object.position)("scale", object.scale)("rotation", object.rotation)("z", object.z)("zScale", object.zScale);
    own.Read(Node{Json(std::move(values)), reading, ""});
}

void SceneReader::Include(const Node& path, Object& object) {
    const auto file = scope.resources.Load<JsonFile>(path.value.AsText());
    if (!file) return path.Complain("no template " + path.value.Compact());
    // Comparing pointers is enough, as Resources gives out one shared JsonFile for a path.
    if (std::ranges::count(open, file.get())) return path.Complain(path.value.Compact() + " contains itself");
    if (object.name.empty()) object.name = std::filesystem::path(file->name).filename();
    BuildFile(*file, object);
}

bool SceneReader::IsFull(const Node& where) {
    constexpr int mostObjects = 100'000;
    // Equal, not greater, so the complaint comes once: object 100,000 is still built, the next one
    // complains, and those after it are refused silently.
    if (built == mostObjects) where.Complain("its templates make too many objects");
    return ++built > mostObjects;
}

// A child that the template brought along is changed, not added again.
void SceneReader::BuildChildren(const Source& source, const Node& list, Object& object) {
    // Taken before anything is added, so two children of the same name in one list become two
    // objects; only those from the template are matched.
    const std::vector<Object*> inherited = object.Children();
    for (const Node& child : list.Items()) {
        if (IsFull(child)) return;
        const Json* named = child.value.Find("name");
        const std::string name(named ? named->AsText() : "");
        const auto same = std::ranges::find(inherited, name, &Object::name);
        Build(source, child.value, same == inherited.end() || name.empty() ? object.Add(name) : **same);
    }
}

// A list makes several components of one type. Those that the template brought along get the settings on top of theirs.
void SceneReader::BuildComponents(const Source& source, const std::string& name, const Json& settings, Object& object) {
    const Reading& reading = ReadingOf(source, object, name);
    const Components& known = Engine::Current().components;
    const ComponentType* type = nullptr;
    for (const std::string& space : source.uses) {
        const ComponentType* one = known.Find(space + "::" + name);
        if (!type) type = one;
        else if (one && one != type)
            Node{settings, reading, ""}.Complain("say which: " + FullNameOf(type->info) + " or " + FullNameOf(one->info));
    }
    // Comes last, for names written in full such as one::Twin, which the search with a prefix
    // doesn't find.
    if (!type) type = known.Find(name);
    if (!type) return Node{settings, reading, ""}.Complain("no such component");

    // Matched in order: if the template brought two of this type and the list has three entries,
    // the first two change those and the third makes a new one.
    std::deque<Component*> inherited;
    for (const auto& one : object.components)
        if (one->type == type) inherited.push_back(one.get());
    for (const Json& one : settings.IsList() ? std::span(settings.Items()) : std::span(&settings, 1)) {
        if (inherited.empty()) inherited.push_back(&object.Adopt(type->make(), *type));
        fillings.push_back({*inherited.front(), one, reading});
        inherited.pop_front();
    }
}

}
