// Puts pictures on the graphics card when they are first drawn: small ones on shared pages, so that they join few batches.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/Regions.h"
#include "engine/drawing/Texture.h"
#include <list>
#include <map>
#include <unordered_map>

namespace engine {

class Atlas {
public:
    Atlas();
    Atlas(const Atlas&) = delete;
    ~Atlas();

    // Whatever was painted before must be painted again. Rather than add a page, it empties one that belongs mostly to pictures
    // that are gone. False if others lost their place by that: then the painting wants them anew.
    bool Pack(const std::vector<Painting::Wanted>& wanted);
    // Before Pack, for a frame that somebody waits for. What is merely too coarse is taken off the list and rasterised on another
    // thread, and what is new is first packed coarsely.
    void SharpenLater(std::vector<Painting::Wanted>& wanted);
    // Before painting: packs one of those, if one is done.
    void TakeSharpened();
    // Frees what belonged to pictures that are gone. If that is most of the pages, the rest is packed anew as it is drawn.
    void Tidy();
    int Pages() const { return int(pages.size()); }
    const Regions& RegionsOf(const Picture& picture) const;

private:
    struct Made;
    class Room;
    struct Sharpening;
    struct Entry {
        std::weak_ptr<const Picture> picture;
        std::unique_ptr<Texture> alone; // of a large one
        int page = 0;                   // of a small one
        long area = 0;                  // on that page
        Regions regions;
    };
    struct Coarse {
        float step = 0; // the magnification that it should have
        int frames = 0; // in a row, with that step
    };
    struct Page {
        std::unique_ptr<Texture> texture;
        int height = 0; // how far it is filled with shelves
        long used = 0;  // area, also by pictures that are gone
    };
    struct Shelf {
        int page, y, height, filled;
    };

    void Add(const Picture& picture, const Made& made);
    void PutAlone(const Picture& picture, const Made& made, Entry& entry);
    void PutOnPage(const Picture& picture, const Made& made, Entry& entry);
    Shelf& ShelfFor(int width, int height);
    int PageToFill();
    // For each page. Also forgets the pictures that are gone.
    std::vector<long> DeadAreas();
    void EmptyPage(int page);

    std::unordered_map<const Picture*, Entry> entries;
    std::vector<Page> pages;
    std::vector<Shelf> shelves;
    bool someLostTheirPlace = false;
    std::map<const Picture*, Coarse> coarse;
    std::list<Sharpening> sharpening;
};

}
