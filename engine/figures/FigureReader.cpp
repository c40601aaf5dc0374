// Reads a figure's file, in which y points down and angles run with the clock, as in its pictures.
#include "engine/base/Strings.h"
#include "engine/figures/FigureData.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

namespace {

using Travel = FigureAnimation::Travel;

// A number of a stance as files name it.
struct NumberName {
    // The word in the file, matched exactly and with its case.
    std::string_view name;
    // Place of the field in Stance::numbers and, at the same time, the number of its bit in
    // Aspects.
    int index;
    // Turns the file's directions into the engine's, where y points up and angles run against the
    // clock: a written "turn" of 30 is stored as -30, a "y" of 2 as -2.
    float sign;

    // A pointer to the member, so one loop or lookup can serve all five numbers:
    // stance.*number->Number() = value.
    float Stance::* Number() const { return Stance::numbers[index]; }
    Stance::Aspects Aspect() const { return 1u << index; }
};
// An index must agree with the order of Stance::numbers, since both the field and its bit come
// from it: "turn" has index 2 and so the bit 1 << 2 = 4.
constexpr NumberName numberNames[] = {{"x", 0, 1}, {"y", 1, -1}, {"turn", 2, -1}, {"stretch", 3, 1}, {"size", 4, 1}};

// Gives null for other names without complaining, because callers still have names of their own to
// try, such as "every" in a wobble or "picture" in a pose.
const NumberName* FindNumber(std::string_view name) {
    const auto found = std::ranges::find(numberNames, name, &NumberName::name);
    return found == std::end(numberNames) ? nullptr : found;
}

// Gives none for other words, which AddStep then tries as an event, a number or a pose. As it asks
// here first, a pose named "fast" could not be reached from a step.
std::optional<Travel> FindTravel(std::string_view word) {
    if (word == "even") return Travel::Even;
    if (word == "fast") return Travel::Fast;
    if (word == "heavy") return Travel::Heavy;
    if (word == "spring") return Travel::Spring;
    return std::nullopt;
}

// The value starts out as zero or empty, so it is defined even where Read assigns nothing.
template <class T> T ValueOf(const Node& from) {
    T value{};
    Read(value, from);
    return value;
}

// The members of a section, which may be left out.
std::vector<std::pair<std::string, Node>> Section(const Node& in, const std::string& name) {
    for (const auto& [memberName, member] : in.Members())
        if (memberName == name) return member.Members();
    // A section left out is an empty list, so the loops over it simply do nothing.
    return {};
}

// Reports each unknown name on its own and lets the reading go on.
void AllowOnly(const Node& in, std::initializer_list<std::string_view> names) {
    for (const auto& [name, member] : in.Members())
        if (!std::ranges::count(names, name)) in.Complain("no setting '" + name + "'");
}

// Works in both directions: "leg-near" gives "leg-far" and the reverse. A name with neither word
// comes back as it was, which makes such a part its own twin in Other.
std::string Swapped(const std::string& name, std::string_view one, std::string_view other) {
    return Contains(name, one) ? Replace(name, one, other) : Replace(name, other, one);
}

constexpr std::size_t longestUnrolled = 100'000; // in letters

// "(up 0.1, down 0.1) x2" becomes "up 0.1, down 0.1,up 0.1, down 0.1".
std::string Unrolled(std::string text, const Node& where) {
    // The first ')' and the last '(' before it enclose an innermost repeat, so nested ones are
    // resolved from the inside out: "((a) x2, b) x2" becomes "(a,a, b) x2" and then "a,a, b,a,a,
    // b". Each pass removes a pair of brackets, which ends the loop.
    for (std::size_t close = text.find(')'); close != text.npos; close = text.find(')')) {
        const std::size_t open = text.rfind('(', close);
        // The count reaches to the next comma or bracket, or to the end of the text if neither
        // follows.
        const std::size_t end = std::min(text.find_first_of(",)", close + 1), text.size());
        const std::string times = Trim(text.substr(close + 1, end - close - 1));
        // A missing x, an unreadable number and x0 all end up below 1 and are refused together.
        const int count = times.starts_with('x') ? ParseInt(times.substr(1)).value_or(0) : 0;
        if (open == text.npos || count < 1) {
            where.Complain("a repeat is written '(…) x3'");
            // ReadFile has put in a pose of this name before it reads animations, so the faulty
            // one still gets a valid step.
            return "stand";
        }
        // Measured before anything is copied, as nested repeats multiply. close - open counts the
        // inner text and one comma: "(stand 0.2) x99" adds 10 * 99 = 990 letters. Repeating that
        // 99 times still fits, a third x99 does not.
        if (text.size() + (close - open) * std::size_t(count) > longestUnrolled) {
            where.Complain("its repeats make it too long");
            return "stand";
        }
        text.replace(open, end - open, Join(std::vector(count, text.substr(open + 1, close - open - 1)), ","));
    }
    return text;
}

// A part as the file words it, with y and angles still in the file's directions; ReadPart converts
// them.
struct WrittenPart {
    std::string on, with;
    // Left out, the part's own name is tried as its picture; an empty text means no picture at
    // all.
    std::optional<std::string> picture;
    Vector at, tip;
    std::optional<float> swing;
    float turn = 0;
    bool mirrored = false;

    void Settings(SettingList& list) {
        list("on", on)("at", at)("picture", picture)("turn", turn)("mirrored", mirrored);
        list("tip", tip)("swing", swing)("with", with);
    }
};

// Both lists run parallel to data.parts. Stances are complete, with rest values where the pose
// says nothing; mentions tell which aspects it did set, so that joining poses does not spread the
// rest values.
struct Pose {
    Stances stances;
    std::vector<Stance::Aspects> mentions;
};

// Reads one file into data, which it does not own. The named poses are needed during reading only,
// as the animations' keys hold whole stances of their own.
class FigureReader {
public:
    explicit FigureReader(FigureData& data) : data(data) {}

    // The order matters: blinks, wobbles and poses look up parts, animations look up poses, and
    // skins accept only pictures that something before them has added.
    void ReadFile(const Node& file) {
        AllowOnly(file, {"pictures", "parts", "poses", "animations", "skins", "blink", "wobble"});
        data.sheet = file.value["pictures"].AsText();
        ReadParts(file);
        data.wobbles = ReadWobbles(file);
        for (const auto& [name, picture] : Section(file, "blink"))
            if (const int part = FindPart(name, picture); part >= 0) data.blinks[part] = ReadPicture(picture);
        // Needs data.rest, which ReadParts fills. It comes before the file's poses, so a file may
        // give its own "stand".
        poses["stand"] = AtRest();
        for (const auto& [name, pose] : Section(file, "poses")) poses[name] = ReadPose(pose);
        for (const auto& [name, animation] : Section(file, "animations")) data.animations[name] = ReadAnimation(name, animation);
        for (const auto& [name, skin] : Section(file, "skins")) data.skins[name] = ReadSkin(skin);
    }

private:
    // Gives -1 after the complaint, and callers must check it before they use it as an index.
    int FindPart(const std::string& name, const Node& where) const {
        const int part = data.FindPart(name);
        if (part < 0) where.Complain("no part '" + name + "'");
        return part;
    }

    int FindPicture(const std::string& name) const {
        const auto found = std::ranges::find(data.pictures, name, &FigureData::PictureName::name);
        return found == data.pictures.end() ? -1 : int(found - data.pictures.begin());
    }

    // A name is entered once and entries are only appended, so indices given out earlier stay
    // valid. Once a picture is required it remains so, even if another part merely guesses at it.
    // An empty name gives -1.
    int AddPicture(const std::string& name, bool required) {
        if (name.empty()) return -1;
        if (FindPicture(name) < 0) data.pictures.push_back({name});
        const int picture = FindPicture(name);
        data.pictures[picture].required |= required;
        return picture;
    }

    int ReadPicture(const Node& from) { return AddPicture(ValueOf<std::string>(from), true); }

    void ReadParts(const Node& file) {
        const auto parts = Section(file, "parts");
        // All names are entered before the first part is read, so "on" may name a part further
        // down, and the references handed to ReadPart are not moved by a growing list.
        for (const auto& [name, part] : parts) data.parts.push_back({name});
        for (std::size_t i = 0; i < parts.size(); ++i) ReadPart(data.parts[i], parts[i].second);
        AddChildrenOf(-1);
        // The list grows while it is walked, hence the index. Parents come before their children:
        // with a foot on a leg on a body it becomes body, leg, foot.
        for (std::size_t done = 0; done < data.fromRoot.size(); ++done) AddChildrenOf(data.fromRoot[done]);
        // Parts in a ring, and those that hang on them, are not reached from a part without a
        // parent, so they are missing from the list.
        if (data.fromRoot.size() < parts.size()) file.Complain("some parts hang on each other in a ring");
    }

    void ReadPart(FigureData::Part& part, const Node& from) {
        const auto written = ValueOf<WrittenPart>(from);
        if (!written.on.empty()) part.parent = FindPart(written.on, from);
        part.at = {written.at.x, -written.at.y};
        part.tip = {written.tip.x, -written.tip.y};
        // A tip other than zero is what makes a part swing, by 3 if the file does not say how
        // much.
        if (written.tip != Vector{}) part.swing = written.swing.value_or(3);
        else if (written.swing) from.Complain("a part that swings needs a 'tip'");
        part.mirrored = written.mirrored;
        part.with = AddPicture(written.with, true);
        // A picture named in the file is required; one that is merely assumed from the part's name
        // is not.
        const int picture = AddPicture(written.picture.value_or(part.name), written.picture.has_value());
        // Appended once per part in the order of data.parts, so the same index fits both lists.
        data.rest.push_back({.turn = -written.turn, .picture = picture});
    }

    void AddChildrenOf(int parent) {
        for (int part = 0; part < std::ssize(data.parts); ++part)
            if (data.parts[part].parent == parent) data.fromRoot.push_back(part);
    }

    std::vector<FigureWobble> ReadWobbles(const Node& in) const {
        std::vector<FigureWobble> wobbles;
        for (const auto& [partName, wobble] : Section(in, "wobble")) {
            const int part = FindPart(partName, wobble);
            // Read ahead of the other members, so its place among them does not matter. It holds
            // for the whole object: "y": 2, "turn": 3, "every": 0.5 gives two wobbles, by -2 and
            // -3, both with 0.5.
            const float every = wobble.value.Find("every") ? float(wobble.value["every"].AsNumber()) : 1;
            if (every <= 0) wobble.Complain("'every' must be above 0");
            if (part < 0 || every <= 0) continue;
            for (const auto& [name, by] : wobble.Members()) {
                const NumberName* number = FindNumber(name);
                if (number) wobbles.push_back({part, number->Number(), number->sign * ValueOf<float>(by), every});
                else if (name != "every") wobble.Complain("no setting '" + name + "'");
            }
        }
        return wobbles;
    }

    // Maps the index of a picture to that of its replacement. An empty text gives -1 and so takes
    // the picture away.
    FigureData::Skin ReadSkin(const Node& from) {
        FigureData::Skin skin;
        for (const auto& [name, other] : from.Members()) {
            if (const int picture = FindPicture(name); picture >= 0) skin[picture] = ReadPicture(other);
            else from.Complain("no part or pose shows '" + name + "'");
        }
        return skin;
    }

    Pose AtRest() const { return {data.rest, std::vector<Stance::Aspects>(data.parts.size())}; }

    // A number turns the part, a text is its picture, an object says more.
    Pose ReadPose(const Node& from) {
        Pose pose = AtRest();
        for (const auto& [name, change] : from.Members()) {
            const int part = FindPart(name, from);
            if (part < 0) continue;
            Stance& stance = pose.stances[part];
            if (change.value.IsObject())
                for (const auto& [aspect, value] : change.Members()) pose.mentions[part] |= ReadAspect(stance, aspect, value);
            else pose.mentions[part] = ReadAspect(stance, change.value.IsText() ? "picture" : "turn", change);
        }
        return pose;
    }

    // Returns the bit of what was set, or 0 if the name is unknown. A number replaces the rest
    // value and is not added to it: a part resting at 10 whose pose says 30 gets -30, not -40.
    Stance::Aspects ReadAspect(Stance& stance, const std::string& aspect, const Node& from) {
        if (const NumberName* number = FindNumber(aspect)) {
            stance.*number->Number() = number->sign * ValueOf<float>(from);
            return number->Aspect();
        }
        if (aspect == "picture") {
            stance.picture = ReadPicture(from);
            return Stance::pictureAspect;
        }
        if (aspect == "over") {
            stance.over = FindPart(ValueOf<std::string>(from), from);
            return Stance::orderAspect;
        }
        from.Complain("a pose has no '" + aspect + "'");
        return 0;
    }

    // "fly+happy": the later one wins.
    Pose Joined(const std::string& names, const Node& where) const {
        Pose joined = AtRest();
        for (const std::string& name : Split(names, "+")) {
            const auto found = poses.find(name);
            if (found == poses.end()) {
                where.Complain("no pose '" + name + "'");
                continue;
            }
            // If "fly" turns arm and head and "happy" just the head, "fly+happy" has the arm of
            // the first and the head of the second.
            for (std::size_t part = 0; part < data.parts.size(); ++part) {
                joined.stances[part].Approach(found->second.stances[part], found->second.mentions[part]);
                joined.mentions[part] |= found->second.mentions[part];
            }
        }
        return joined;
    }

    // The other foot forward: near and far change roles; without such parts left and right do, and all is mirrored.
    Pose Other(const Pose& pose) const {
        // One part whose name ends in "near" decides this for the whole figure.
        const bool fromTheSide = std::ranges::any_of(data.parts, [](const auto& part) { return part.name.ends_with("near"); });
        Pose other = pose;
        for (std::size_t part = 0; part < data.parts.size(); ++part) {
            const std::string& name = data.parts[part].name;
            const int twin = data.FindPart(fromTheSide ? Swapped(name, "near", "far") : Swapped(name, "left", "right"));
            if (twin < 0) continue;
            Stance taken = pose.stances[twin];
            // Seen from the front, a limb that swaps sides must also lean and shift the other way;
            // parts that are their own twin, such as a head, are mirrored too.
            if (!fromTheSide) {
                taken.turn = -taken.turn;
                taken.x = -taken.x;
            }
            // Back to rest first, so nothing of the part's own pose remains. If just "leg-near" is
            // turned, "leg-far" gets that turn and "leg-near" stands at rest.
            other.stances[part] = data.rest[part];
            other.stances[part].Approach(taken, pose.mentions[twin]);
            other.mentions[part] = pose.mentions[twin];
        }
        return other;
    }

    FigureAnimation ReadAnimation(const std::string& name, const Node& from) const {
        FigureAnimation animation{.name = name, .mentions = AtRest().mentions};
        std::string steps;
        if (from.value.IsObject()) {
            AllowOnly(from, {"play", "wobble"});
            steps = from.value["play"].AsText();
            animation.wobbles = ReadWobbles(from);
        } else Read(steps, from);

        // FigureTrack::Over shows only mentioned aspects, so a wobbled number must count as
        // mentioned even if no pose sets it. The search succeeds because ReadWobbles took the
        // number from the same table.
        for (const FigureWobble& wobble : animation.wobbles)
            animation.mentions[wobble.part] |= std::ranges::find(numberNames, wobble.number, &NumberName::Number)->Aspect();
        Pose pose = AtRest();
        for (const std::string& step : Split(Unrolled(steps, from), ",")) AddStep(animation, step, pose, from);
        return animation;
    }

    // "other step 0.17 fast !event". A step that names no pose keeps the last one.
    void AddStep(FigureAnimation& animation, const std::string& step, Pose& pose, const Node& where) const {
        FigureAnimation::Key key;
        float seconds = 0;
        bool other = false;
        for (const std::string& word : SplitNonEmpty(step, " ")) {
            // Holds for poses named after it in the same step, so it has to stand before the name.
            if (word == "other") other = true;
            else if (const auto travel = FindTravel(word)) key.travel = *travel;
            else if (word.starts_with('!')) key.event = word.substr(1);
            else if (const auto number = ParseNumber(word); number && *number >= 0) seconds = float(*number);
            else if (word != "hold") pose = other ? Other(Joined(word, where)) : Joined(word, where);
        }
        // A lone "up 0.2" gets a key at rest at 0 and "up" at 0.2. Fading in over the same 0.2
        // seconds hides the rest pose behind what was shown before.
        if (animation.keys.empty() && seconds > 0) { // it sets off from whatever the figure was doing
            animation.keys.push_back({.stances = data.rest});
            animation.mix = seconds;
        }
        // The seconds lead up to the pose: "stand, up 0.2, down 0.3" has keys at 0, 0.2 and 0.5. A
        // step without seconds falls on the time of the key before it.
        key.time = animation.keys.empty() ? 0 : animation.Length() + seconds;
        key.stances = pose.stances;
        animation.keys.push_back(std::move(key));
        // Collected over all steps, so a part that one step moves belongs to the animation for its
        // whole length.
        for (std::size_t part = 0; part < pose.mentions.size(); ++part) animation.mentions[part] |= pose.mentions[part];
    }

    FigureData& data;
    std::map<std::string, Pose> poses;
};

}

// Returns the data even if the file has faults; these are reported under the file's name, with the
// wrong pieces left out or replaced.
std::shared_ptr<FigureData> FigureData::Parse(const JsonFile& file) {
    auto data = std::make_shared<FigureData>();
    data->name = file.name;
    const Reading reading{Engine::Current().App(), file.name};
    FigureReader(*data).ReadFile({*file.json, reading});
    return data;
}

}
