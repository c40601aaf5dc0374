#include "engine/drawing/Atlas.h"
#include <future>
#include <thread>

namespace engine {

namespace {

// Small, because one is added in the middle of a frame, and a software renderer has to clear all its memory then.
constexpr int pageSide = 1024;
constexpr long pageArea = pageSide * pageSide;
constexpr int largestOnPage = 1000;
// In pixels. Finished pictures come by the dozen while something scrolls, and to add pages for them would cost many frames.
constexpr int largestPhotoOnPage = 256 * 256;
constexpr int largestSide = 4096;
constexpr int levels = 4;
// One pixel of the smallest level. Pictures are aligned to it, and a rim so wide keeps their neighbours from showing.
constexpr int rim = 1 << (levels - 1);
constexpr float slack = 1.01f; // so that rounding never asks for the same step again
constexpr std::size_t mostThreads = 3;
constexpr int framesToSettle = 5; // what a camera merely flies past is not sharpened

float GreatestMagnification(const Picture& picture) {
    return std::min(8.f, largestSide / std::max(picture.size.x, picture.size.y));
}

// Scenery also counts, however flat.
bool IsLarge(const Picture& picture) {
    return picture.size.x * picture.size.y > 400'000 || std::max(picture.size.x, picture.size.y) > 900;
}

// Small pictures have the outlines that the eye rests on, and are cheap: they get pixels to spare.
float SharpUpTo(const Picture& picture, float magnification) {
    return magnification * (IsLarge(picture) ? 1 : magnification > 1 ? 1.1f : 0.75f);
}

// In steps, so that what grows is not rasterised in every frame. A large one gets hardly more pixels than it covers.
float MagnificationFor(const Painting::Wanted& wanted) {
    const Picture& picture = *wanted.picture;
    const float greatest = GreatestMagnification(picture);
    float magnification = IsLarge(picture) ? 0.32768f : 1; // 1 is among the steps
    while (magnification < greatest && SharpUpTo(picture, magnification) * slack < wanted.magnification)
        magnification *= IsLarge(picture) ? 1.25f : 1.5f;
    return std::min(magnification, greatest);
}

Pixels Halved(const Pixels& pixels) {
    constexpr std::uint32_t everyOther = 0x00ff00ff;
    Pixels half(std::max(1, pixels.width / 2), std::max(1, pixels.height / 2));
    const int right = pixels.width > 1;
    for (int y = 0; y < half.height; ++y) {
        const std::uint32_t* upper = pixels.Row(y * 2);
        const std::uint32_t* lower = pixels.Row(std::min(y * 2 + 1, pixels.height - 1));
        for (std::uint32_t *to = half.Row(y), *end = to + half.width; to != end; ++to, upper += 2, lower += 2) {
            const auto mean = [&](int shift) { // of two channels at once
                const std::uint32_t sum = (upper[0] >> shift & everyOther) + (upper[right] >> shift & everyOther) +
                                          (lower[0] >> shift & everyOther) + (lower[right] >> shift & everyOther);
                return ((sum + 0x00020002) >> 2 & everyOther) << shift;
            };
            *to = mean(0) | mean(8);
        }
    }
    return half;
}

// The outermost pixels are repeated, so that tiles meet without a seam.
Pixels WithRim(const Pixels& pixels) {
    const auto padded = [](int side) { return (side + 3 * rim - 1) / rim * rim; };
    Pixels framed(padded(pixels.width), padded(pixels.height));
    for (int y = 0; y < framed.height; ++y) {
        const std::uint32_t* from = pixels.Row(std::clamp(y - rim, 0, pixels.height - 1));
        std::uint32_t* to = std::fill_n(framed.Row(y), rim, from[0]);
        to = std::copy_n(from, pixels.width, to);
        std::fill(to, framed.Row(y + 1), from[pixels.width - 1]);
    }
    return framed;
}

}

// A picture's pixels, ready to be written. Any thread may make those of a scalable one.
struct Atlas::Made {
    explicit Made(const Painting::Wanted& wanted) {
        const Picture& picture = *wanted.picture;
        const float magnification = picture.scalable ? MagnificationFor(wanted) : 1;
        if (picture.scalable && magnification < GreatestMagnification(picture))
            sharpUpTo = std::pow(SharpUpTo(picture, magnification) * slack * slack, 2.f);

        Pixels pixels = picture.pixels(magnification);
        if (pixels.rgba.empty()) pixels = Pixels(1, 1);
        while (std::max(pixels.width, pixels.height) > largestSide) pixels = Halved(pixels);
        size = {float(pixels.width), float(pixels.height)};
        regions = Regions(pixels);
        const bool isPhoto = !picture.scalable && pixels.width * pixels.height > largestPhotoOnPage;
        const bool fillsPage = size.x * size.y > pageArea / 3; // few others would fit beside it
        alone = isPhoto || fillsPage || std::max({size.x, size.y, picture.size.x, picture.size.y}) > largestOnPage;
        all.push_back(alone ? std::move(pixels) : WithRim(pixels));
        while (all.size() < levels) all.push_back(Halved(all.back()));
    }

    void WriteTo(const Texture& texture, int x, int y) const {
        for (int level = 0; level < levels; ++level) texture.Write(all[level], x >> level, y >> level, level);
    }

    std::vector<Pixels> all; // level by level
    Vector size;             // without the rim
    Regions regions;
    bool alone = false;
    float sharpUpTo = INFINITY;
};

// New memory comes slowly, and a software renderer takes a large texture's from our heap at once. So that no frame waits for all
// of it, it is fetched a block a frame, and given back just before.
class Atlas::Room {
public:
    // False if there is more to fetch.
    bool IsFor(const Made& made) {
        constexpr std::size_t block = 4 << 20;
        const std::size_t wanted = made.alone ? std::size_t(made.size.x * made.size.y) * 4 * 4 / 3 : 0;
        if (blocks.size() * block < wanted) {
            blocks.emplace_back(block);
            return false;
        }
        blocks.clear();
        return true;
    }

private:
    std::vector<std::vector<char>> blocks;
};

struct Atlas::Sharpening {
    std::shared_ptr<const Picture> picture;
    std::optional<Made> finished;
    Room room;
    std::future<Made> made; // last, so that its thread ends first
};

Atlas::Atlas() = default;

Atlas::~Atlas() {
    for (const auto& [key, entry] : entries)
        if (const auto picture = entry.picture.lock()) picture->packing = {};
}

// SVG pictures take the longest, and are made side by side.
bool Atlas::Pack(const std::vector<Painting::Wanted>& wanted) {
    std::vector<std::optional<Made>> made(wanted.size());
    std::atomic<std::size_t> next = 0;
    const auto rasterise = [&] {
        for (std::size_t i; (i = next++) < wanted.size();)
            if (wanted[i].picture->scalable) made[i].emplace(wanted[i]);
    };
    const std::size_t scalable = std::ranges::count_if(wanted, [](const Painting::Wanted& one) { return one.picture->scalable; });
    std::vector<std::future<void>> helpers;
    while (helpers.size() < mostThreads && helpers.size() + 1 < scalable)
        helpers.push_back(std::async(std::launch::async, rasterise));
    for (std::size_t i = 0; i < wanted.size(); ++i)
        if (!wanted[i].picture->scalable) made[i].emplace(wanted[i]);
    rasterise();
    for (auto& helper : helpers) helper.get();

    someLostTheirPlace = false;
    for (std::size_t i = 0; i < wanted.size(); ++i) Add(*wanted[i].picture, *made[i]);
    return !someLostTheirPlace;
}

void Atlas::SharpenLater(std::vector<Painting::Wanted>& wanted) {
    std::map<const Picture*, Coarse> stillCoarse;
    std::erase_if(wanted, [&](Painting::Wanted& one) {
        const Picture& picture = *one.picture;
        if (!picture.packing.texture) {
            one.magnification = IsLarge(picture) ? std::min(one.magnification, 1.f) / 2 : std::min(one.magnification, 1.5f);
            return false;
        }
        const float step = MagnificationFor(one);
        const Coarse before = coarse[&picture];
        const Coarse& now = stillCoarse[&picture] = {step, before.step == step ? before.frames + 1 : 0};
        const auto kept = picture.shared_from_this();
        if (now.frames >= framesToSettle && sharpening.size() < mostThreads &&
            !std::ranges::count(sharpening, kept, &Sharpening::picture))
            sharpening.push_back({.picture = kept, .made = std::async(std::launch::async, [one] { return Made(one); })});
        return true;
    });
    coarse = std::move(stillCoarse);
}

void Atlas::TakeSharpened() {
    const auto next = std::ranges::find_if(sharpening, [](const Sharpening& one) {
        return one.finished || one.made.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    if (next == sharpening.end()) return;
    if (!next->finished) next->finished = next->made.get();
    const Picture& picture = *next->picture;
    if (next->finished->sharpUpTo > picture.packing.sharpUpTo) {
        if (!next->room.IsFor(*next->finished)) return;
        Add(picture, *next->finished);
    }
    sharpening.erase(next);
}

void Atlas::Add(const Picture& picture, const Made& made) {
    entries.erase(&picture);
    picture.packing = {};
    Entry entry{.picture = picture.weak_from_this(), .regions = made.regions};
    if (made.alone) PutAlone(picture, made, entry);
    else PutOnPage(picture, made, entry);
    picture.packing.sharpUpTo = made.sharpUpTo;
    entries.emplace(&picture, std::move(entry));
}

const Regions& Atlas::RegionsOf(const Picture& picture) const {
    static const Regions unknown;
    const auto known = entries.find(&picture);
    return known == entries.end() ? unknown : known->second.regions;
}

void Atlas::PutAlone(const Picture& picture, const Made& made, Entry& entry) {
    entry.alone = std::make_unique<Texture>(int(made.size.x), int(made.size.y), 1, levels);
    made.WriteTo(*entry.alone, 0, 0);
    picture.packing = {.texture = entry.alone.get(), .origin = {0, 1}, .span = {1, -1}};
}

void Atlas::PutOnPage(const Picture& picture, const Made& made, Entry& entry) {
    const Pixels& framed = made.all.front();
    Shelf& shelf = ShelfFor(framed.width, framed.height);
    Page& page = pages[shelf.page];
    const int x = std::exchange(shelf.filled, shelf.filled + framed.width);
    entry.page = shelf.page;
    entry.area = long(framed.width) * shelf.height;
    page.used += entry.area;
    made.WriteTo(*page.texture, x, shelf.y);
    picture.packing = {.texture = page.texture.get(),
                       .origin = Vector{float(x + rim), float(shelf.y + rim) + made.size.y} / pageSide,
                       .span = Vector{made.size.x, -made.size.y} / pageSide};
}

Atlas::Shelf& Atlas::ShelfFor(int width, int height) {
    for (Shelf& shelf : shelves)
        if (shelf.filled + width <= pageSide && height <= shelf.height && height * 3 >= shelf.height * 2) return shelf;
    auto number =
        int(std::ranges::find_if(pages, [&](const Page& page) { return page.height + height <= pageSide; }) - pages.begin());
    if (number == Pages()) number = PageToFill();
    Page& page = pages[number];
    const int y = std::exchange(page.height, page.height + height);
    return shelves.emplace_back(number, y, height, 0);
}

int Atlas::PageToFill() {
    const std::vector<long> dead = DeadAreas();
    const auto worst = std::ranges::max_element(dead);
    if (worst != dead.end() && *worst > pageArea / 2) {
        EmptyPage(int(worst - dead.begin()));
        return int(worst - dead.begin());
    }
    pages.push_back({std::make_unique<Texture>(pageSide, pageSide, 1, levels)});
    return Pages() - 1;
}

std::vector<long> Atlas::DeadAreas() {
    std::erase_if(entries, [](const auto& entry) { return entry.second.picture.expired(); });
    std::vector<long> dead;
    for (const Page& page : pages) dead.push_back(page.used);
    for (const auto& [picture, entry] : entries)
        if (!entry.alone) dead[entry.page] -= entry.area;
    return dead;
}

void Atlas::Tidy() {
    long used = 0, dead = 0;
    for (const long area : DeadAreas()) dead += area;
    for (const Page& page : pages) used += page.used;
    if (dead <= used - dead || dead <= pageArea) return;
    for (int page = 0; page < Pages(); ++page) EmptyPage(page);
    pages.clear();
}

void Atlas::EmptyPage(int page) {
    std::erase_if(entries, [&](const auto& one) {
        const Entry& entry = one.second;
        if (entry.alone || entry.page != page) return false;
        entry.picture.lock()->packing = {};
        return someLostTheirPlace = true;
    });
    std::erase_if(shelves, [&](const Shelf& shelf) { return shelf.page == page; });
    pages[page].height = 0;
    pages[page].used = 0;
}

}
