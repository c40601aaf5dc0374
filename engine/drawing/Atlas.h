// Puts pictures on the graphics card when they are first drawn: small ones on shared pages, so that they join one batch.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/Texture.h"

namespace engine {

class Atlas {
public:
    Atlas() = default;
    Atlas(const Atlas&) = delete;
    ~Atlas();

    // Whatever was painted before must be painted again. Rather than add pages while much of them belongs to pictures that
    // are gone, it empties them: then that painting wants all its pictures anew.
    void Pack(const std::vector<Painting::Wanted>& wanted);
    // Frees what belonged to pictures that are gone. If that is most of the pages, the rest is packed anew as it is drawn.
    void Tidy();
    int Pages() const { return pages ? pages->pages : 0; }

private:
    struct Entry {
        std::weak_ptr<const Picture> picture;
        std::unique_ptr<Texture> alone; // of a large one
        long area = 0;                  // on the pages
    };
    struct Shelf {
        int page, y, height, filled;
    };

    // False, or none, if the pages should be emptied first.
    bool Add(const Picture& picture, Pixels pixels, float sharpUpTo);
    void PutAlone(const Picture& picture, Pixels pixels, Entry& entry);
    bool PutOnPage(const Picture& picture, const Pixels& pixels, Entry& entry);
    Shelf* ShelfFor(int width, int height);
    // Also forgets the pictures that are gone.
    long DeadArea();
    void AddPage();
    void EmptyPages();

    std::vector<Entry> entries;
    std::unique_ptr<Texture> pages;
    std::vector<Shelf> shelves;
    std::vector<int> pageHeights; // how far each is filled with shelves
    long usedArea = 0;
};

}
