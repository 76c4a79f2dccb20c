#pragma once
#include "engine/view/Picture.h"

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
    // Opens a page unless one has much room left. Opening takes longer than a frame may: done while the
    // player waits anyway, it spares those who add pictures in the middle of play.
    void MakeRoom();

    std::vector<Page>& All() { return _pages; }
    const std::vector<Page>& All() const { return _pages; }

private:
    Place Take(int width, int height);
    Page& Open(int width, int height);

    std::vector<Page> _pages;
};

} // namespace engine
