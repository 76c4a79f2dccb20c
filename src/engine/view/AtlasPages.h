#pragma once
#include "engine/view/Picture.h"

#include <cstdlib>
#include <memory>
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
        Color& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
        Area Used() const; // nothing is below it

        int width = 0, height = 0;
        // Null while nothing is on the page. The system gives it blank, and really only where something is
        // written, so that a new page takes no time.
        std::unique_ptr<Color[], decltype(&std::free)> pixels{nullptr, std::free};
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
    // For a picture of that size, or for many small ones. The screen needs some time for a new page, which
    // this spares those who add pictures in the middle of play.
    void MakeRoom(int width = kSize / 2, int height = kSize / 2);
    // Grows with all that is added, by about as much as it takes to make it: 200 are a microsecond.
    std::size_t Work() const { return _work; }

    std::vector<Page>& All() { return _pages; }
    const std::vector<Page>& All() const { return _pages; }

private:
    Place Take(int width, int height);
    Page& Open(int width, int height); // or as large as pages are

    std::vector<Page> _pages;
    std::size_t _work = 0;
};

} // namespace engine
