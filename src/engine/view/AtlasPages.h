#pragma once
#include "engine/view/Picture.h"

#include <future>
#include <vector>

namespace engine {

// The large pictures behind an atlas, and the free space on them. Colours are multiplied by their alpha.
//
// A page is cut into shelves of one height each. Shelves that become empty join their neighbours, and
// of empty pages one stays open, the others give their memory back.
class AtlasPages {
public:
    static constexpr int kSize = 2048; // larger pictures get a page of their own

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
    };
    struct Page {
        struct Gap {
            int x, width;
        };
        struct Shelf {
            int y, height;
            std::vector<Gap> gaps; // from left to right, never touching each other
        };
        Picture picture; // empty while nothing is on the page
        std::vector<Shelf> shelves;
        std::vector<Area> changed; // since the screen last copied the page
    };
    struct Place {
        int page, x, y;
    };

    // Around the picture its edge is repeated, so that a stretched one does not fade into neighbours.
    Place Add(const Picture& picture);
    void Remove(const Place& place, int width);
    Picture Copy(const Place& place, int width, int height) const;
    // True if there is room for a picture of that size, or for many small ones. Otherwise a page is made on
    // another thread, since that takes longer than a frame may: ask again in the next one. It spares those
    // who add pictures in the middle of play.
    bool MakeRoom(int width = kSize / 2, int height = kSize / 2);
    // Grows with all that is added, by about as much as it takes to make it: 200 are a microsecond.
    std::size_t Work() const { return _work; }

    std::vector<Page>& All() { return _pages; }
    const std::vector<Page>& All() const { return _pages; }

private:
    Place Take(int width, int height);
    Page& Open(Picture blank);

    std::vector<Page> _pages;
    std::future<Picture> _nextPage; // while one is made
    std::size_t _work = 0;
};

} // namespace engine
