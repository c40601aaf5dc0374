// The pages of the book. Its tiles, counted through all pages, are the levels.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace seek {

struct Tile {
    void Describe(engine::JsonMembers& members);
    std::string SmallImgPath, BigImgPath;
};

struct Page {
    void Describe(engine::JsonMembers& members) { members("tiles", Tiles); }
    std::vector<Tile> Tiles; // one big or two small
};

struct MapConfig {
    void Describe(engine::JsonMembers& members);

    int FirstLevelOf(int page) const;
    // A level before the first or after the last counts as that one.
    int GetPageByLevelIndex(int level) const;
    // The left page of the spread that shows it.
    int GetEvenPageByLevelIndex(int level) const { return GetPageByLevelIndex(level) & ~1; }

    std::string Name, Version;
    std::vector<Page> Pages;
};

}
