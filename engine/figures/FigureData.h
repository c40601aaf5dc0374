// A figure as its file tells it (docs/figures.md): parts, animations, skins. Loaded once, shared by all who play it.
// Lengths are the file's, but as everywhere in the engine y points up and angles run against the clock.
#pragma once
#include "engine/base/Geometry.h"
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct JsonFile;

// How a part stands on its parent.
struct Stance {
    float x = 0, y = 0, turn = 0, stretch = 0, size = 1;
    int picture = -1; // in FigureData::pictures
    int over = -1;    // drawn right above this part instead of in its own place

    // A set of aspects has a bit for each of the numbers, then one for the picture and one for the order.
    using Aspects = unsigned;
    static constexpr std::array numbers{&Stance::x, &Stance::y, &Stance::turn, &Stance::stretch, &Stance::size};
    static constexpr Aspects pictureAspect = 1 << numbers.size(), orderAspect = pictureAspect << 1;
    static constexpr Aspects allNumbers = pictureAspect - 1, allAspects = allNumbers | pictureAspect | orderAspect;

    // Picture and order change with any share above 0.
    void Approach(const Stance& other, Aspects aspects, float share = 1);
    bool operator==(const Stance&) const = default;
};
// One for each part.
using Stances = std::vector<Stance>;

// A swaying to and fro on top of the poses: breath, a tremble.
struct FigureWobble {
    int part = 0;
    float Stance::* number = nullptr;
    float by = 0, every = 1;

    void AddTo(Stances& stances, double time) const;
};

struct FigureAnimation {
    enum class Travel { Flow, Even, Fast, Heavy, Spring };
    struct Key {
        float time = 0;
        Travel travel = Travel::Flow; // on the way here
        std::string event;
        Stances stances;
    };

    float Length() const { return keys.back().time; }
    void Sample(float time, bool looped, Stances& into) const;

    std::string name;
    std::vector<Key> keys;                 // one at least
    std::vector<Stance::Aspects> mentions; // for each part
    std::vector<FigureWobble> wobbles;
    float mix = 0.15f; // seconds in which it takes over from whatever was played
};

struct FigureData {
    struct Part {
        std::string name;
        int parent = -1;
        Vector at;       // the joint, seen from the parent's
        Vector tip;      // the heavy end of a loose part
        float swing = 0; // how often a second the tip would swing; 0 is stiff
        bool mirrored = false;
        int with = -1; // shown only while the parent shows this picture
    };
    struct PictureName {
        std::string name;      // an id in the sheet, or a file
        bool required = false; // a part's own name need not be a picture: then it is a mere joint
    };
    // For a picture another, or -1 to hide it.
    using Skin = std::map<int, int>;

    // Wrong names are logged as faults and left out.
    static std::shared_ptr<FigureData> Parse(const JsonFile& file);

    // -1 if there is none.
    int FindPart(std::string_view partName) const;
    const FigureAnimation* FindAnimation(std::string_view animation) const;

    std::string name;  // as errors tell it
    std::string sheet; // the SVG file that holds the parts by id
    std::vector<PictureName> pictures;
    std::vector<Part> parts;   // from back to front
    std::vector<int> fromRoot; // parents before children
    Stances rest;
    std::vector<FigureWobble> wobbles;
    std::map<int, int> blinks; // a part and its picture
    std::map<std::string, FigureAnimation, std::less<>> animations;
    std::map<std::string, Skin, std::less<>> skins;
};

}
