#include "engine/drawing/Atlas.h"
#include <future>
#include <thread>

namespace engine {

namespace {

constexpr int pageSide = 2048;
constexpr long worthRepacking = pageSide * pageSide / 4; // of area that belongs to no picture any more
constexpr int largestOnPage = 1000;
// In pixels. Finished pictures come by the dozen while something scrolls, and to add pages for them would cost many frames.
constexpr int largestPhotoOnPage = 256 * 256;
constexpr int largestSide = 4096;
constexpr int levels = 4;
// One pixel of the smallest level. Pictures are aligned to it, and a rim so wide keeps their neighbours from showing.
constexpr int rim = 1 << (levels - 1);

float GreatestMagnification(const Picture& picture) {
    return std::min(8.f, largestSide / std::max(picture.size.x, picture.size.y));
}

bool IsLarge(const Picture& picture) {
    return picture.size.x * picture.size.y > 400'000;
}

// Small pictures have the outlines that the eye rests on, and are cheap: they get pixels to spare.
float SharpUpTo(const Picture& picture, float magnification) {
    return magnification * (IsLarge(picture) || magnification > 1 ? 1.1f : 0.75f);
}

// In steps, so that what grows is not rasterised in every frame.
float MagnificationFor(const Painting::Wanted& wanted) {
    const Picture& picture = *wanted.picture;
    const float greatest = GreatestMagnification(picture);
    float magnification = 1;
    while (magnification < greatest && SharpUpTo(picture, magnification) < wanted.magnification)
        magnification *= IsLarge(picture) ? 1.5f : 2;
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

void WriteAllLevels(const Texture& texture, Pixels pixels, int x, int y, int page) {
    for (int level = 0; level < levels; ++level) {
        if (level > 0) pixels = Halved(pixels);
        texture.Write(pixels, x >> level, y >> level, page, level);
    }
}

// SVG pictures take the longest, and are made side by side.
std::vector<Pixels> MakePixels(const std::vector<Painting::Wanted>& wanted) {
    std::vector<Pixels> made(wanted.size());
    std::atomic<std::size_t> next = 0;
    const auto rasterise = [&] {
        for (std::size_t i; (i = next++) < wanted.size();)
            if (wanted[i].picture->scalable) made[i] = wanted[i].picture->pixels(MagnificationFor(wanted[i]));
    };
    const auto scalable = std::ranges::count_if(wanted, [](const Painting::Wanted& one) { return one.picture->scalable; });
    std::vector<std::future<void>> helpers;
    while (std::ssize(helpers) < std::min(scalable - 1, 3L)) helpers.push_back(std::async(std::launch::async, rasterise));
    for (std::size_t i = 0; i < wanted.size(); ++i)
        if (!wanted[i].picture->scalable) made[i] = wanted[i].picture->pixels(1);
    rasterise();
    for (auto& helper : helpers) helper.get();
    return made;
}

}

Atlas::~Atlas() {
    for (const Entry& entry : entries)
        if (const auto picture = entry.picture.lock()) picture->packing = {};
}

void Atlas::Pack(const std::vector<Painting::Wanted>& wanted) {
    constexpr float slack = 1.01f; // so that rounding never asks for the same step again
    std::vector<Pixels> made = MakePixels(wanted);
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        const Picture& picture = *wanted[i].picture;
        const float magnification = MagnificationFor(wanted[i]);
        const bool finest = !picture.scalable || magnification >= GreatestMagnification(picture);
        if (!Add(picture, std::move(made[i]), finest ? INFINITY : std::pow(SharpUpTo(picture, magnification) * slack, 2.f)))
            return EmptyPages();
    }
}

bool Atlas::Add(const Picture& picture, Pixels pixels, float sharpUpTo) {
    if (picture.packing.texture) std::erase_if(entries, [&](const Entry& one) { return one.picture.lock().get() == &picture; });
    picture.packing = {};
    if (pixels.rgba.empty()) pixels = Pixels(1, 1);
    while (std::max(pixels.width, pixels.height) > largestSide) pixels = Halved(pixels);
    Entry entry{picture.weak_from_this()};
    const bool isPhoto = !picture.scalable && pixels.width * pixels.height > largestPhotoOnPage;
    if (isPhoto || std::max(pixels.width, pixels.height) > largestOnPage) PutAlone(picture, std::move(pixels), entry);
    else if (!PutOnPage(picture, pixels, entry)) return false;
    picture.packing.sharpUpTo = sharpUpTo;
    entries.push_back(std::move(entry));
    return true;
}

void Atlas::PutAlone(const Picture& picture, Pixels pixels, Entry& entry) {
    entry.alone = std::make_unique<Texture>(pixels.width, pixels.height, 1, levels);
    WriteAllLevels(*entry.alone, std::move(pixels), 0, 0, 0);
    picture.packing = {.texture = entry.alone.get(), .origin = {0, 1}, .span = {1, -1}};
}

bool Atlas::PutOnPage(const Picture& picture, const Pixels& pixels, Entry& entry) {
    Pixels framed = WithRim(pixels);
    Shelf* room = ShelfFor(framed.width, framed.height);
    if (!room) return false;
    Shelf& shelf = *room;
    const int x = std::exchange(shelf.filled, shelf.filled + framed.width);
    entry.area = long(framed.width) * shelf.height;
    usedArea += entry.area;
    WriteAllLevels(*pages, std::move(framed), x, shelf.y, shelf.page);
    picture.packing = {.texture = pages.get(),
                       .origin = Vector{float(x + rim), float(shelf.y + rim + pixels.height)} / pageSide,
                       .span = Vector{float(pixels.width), float(-pixels.height)} / pageSide,
                       .page = std::uint8_t(shelf.page)};
    return true;
}

Atlas::Shelf* Atlas::ShelfFor(int width, int height) {
    for (Shelf& shelf : shelves)
        if (shelf.filled + width <= pageSide && height <= shelf.height && height * 3 >= shelf.height * 2) return &shelf;
    const auto page =
        int(std::ranges::find_if(pageHeights, [&](int filled) { return filled + height <= pageSide; }) - pageHeights.begin());
    if (page == Pages()) {
        if (DeadArea() > worthRepacking) return nullptr;
        AddPage();
    }
    const int y = std::exchange(pageHeights[page], pageHeights[page] + height);
    return &shelves.emplace_back(page, y, height, 0);
}

void Atlas::AddPage() {
    auto larger = std::make_unique<Texture>(pageSide, pageSide, Pages() + 1 + Pages() / 2, levels);
    if (pages) larger->CopyPagesOf(*pages);
    for (const Entry& entry : entries)
        if (const auto picture = entry.picture.lock(); picture && !entry.alone) picture->packing.texture = larger.get();
    pages = std::move(larger);
    pageHeights.resize(std::size_t(Pages()));
}

long Atlas::DeadArea() {
    std::erase_if(entries, [](const Entry& entry) { return entry.picture.expired(); });
    long living = 0;
    for (const Entry& entry : entries) living += entry.area;
    return usedArea - living;
}

void Atlas::Tidy() {
    const long dead = DeadArea();
    if (dead <= usedArea - dead || dead <= worthRepacking) return;
    EmptyPages();
    pages.reset();
    pageHeights.clear();
}

void Atlas::EmptyPages() {
    for (const Entry& entry : entries)
        if (!entry.alone) entry.picture.lock()->packing = {};
    std::erase_if(entries, [](const Entry& entry) { return !entry.alone; });
    shelves.clear();
    std::ranges::fill(pageHeights, 0);
    usedArea = 0;
}

}
