// The pictures as their files describe them: parts, which the child paints in turn, each of one or more contours.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Scope;
class SettingList;
}

namespace painting {

struct ContourDescription {
    void Settings(engine::SettingList& list);

    std::string shape; // its id in the picture's drawing
    int SortOrder = 0;
    engine::Vector joint; // when the picture is alive, it turns round this point,
    float swing = 0;      // by so many degrees to either side
};

struct PartDescription {
    void Settings(engine::SettingList& list);

    std::string Name;
    float BrushScale = 1;
    std::vector<ContourDescription> Contours;
    std::optional<engine::Vector> CameraPosition; // none: so that the part fills the view
    std::optional<float> CameraSize;
};

struct ImageDescription {
    struct Face {
        void Settings(engine::SettingList& list);

        engine::Vector at; // between the eyes
        float scale = 1;
        std::vector<std::string> skins;
    };

    // "Pictures/<name>", a .json file beside the drawing.
    static ImageDescription Load(engine::Scope& scope, const std::string& name);
    static std::string PathOf(const std::string& name) { return "Pictures/" + name; }
    void Settings(engine::SettingList& list);

    std::vector<PartDescription> Parts;
    Face face;
    engine::Sprite backdrop;
    int RotvelSortOrder = 10; // of the face and the drawing's "details"
    // A show of its own that may go with its dance, though not on the map: the animator plays this state.
    engine::Template<engine::Animator> show;
    std::string CompleteStateName = "Complete";
};

struct ImagesDatabase {
    void Settings(engine::SettingList& list);

    std::vector<std::string> ImagesInfo; // names, in the map's order
};

}
