#include "engine/view/AtlasPages.h"

#include <algorithm>
#include <cassert>
#include <new>

namespace engine {
namespace {

using Page = AtlasPages::Page;

constexpr std::size_t kWorkPerPicture = 5000;
constexpr int kEdge = 1;               // pixels repeated on each side of a picture
constexpr int kShelfStep = 8;          // heights of shelves are rounded up, so that more pictures share one
constexpr std::size_t kMostAreas = 64; // then one copy of everything is cheaper

bool IsEmpty(const Page& page, const Page::Shelf& shelf) {
    return shelf.gaps.size() == 1 && shelf.gaps.front().width == page.width;
}

// A shelf in use may be a little too high, an empty one is cut to size.
bool Suits(const Page& page, const Page::Shelf& shelf, int height) {
    return height <= shelf.height &&
        (shelf.height <= height + height / 4 + kShelfStep || IsEmpty(page, shelf));
}

std::vector<Page::Gap>::iterator FindGap(Page::Shelf& shelf, int width) {
    return std::find_if(
        shelf.gaps.begin(), shelf.gaps.end(), [&](const Page::Gap& gap) { return gap.width >= width; });
}

bool IsEmpty(const Page& page) {
    return page.shelves.size() == 1 && IsEmpty(page, page.shelves.front());
}

void MarkChanged(Page& page, const AtlasPages::Area& area) {
    page.changed.push_back(area);
    if (page.changed.size() > kMostAreas)
        page.changed = {page.Used()};
}

} // namespace

AtlasPages::Area Page::Used() const {
    const Shelf& last = shelves.back();
    return {0, 0, width, IsEmpty(*this, last) ? last.y : height};
}

AtlasPages::Place AtlasPages::Take(int width, int height) {
    Page* bestPage = nullptr;
    std::size_t bestShelf = 0;
    for (Page& page : _pages) {
        for (std::size_t i = 0; i < page.shelves.size(); ++i) {
            Page::Shelf& shelf = page.shelves[i];
            if (!Suits(page, shelf, height) || FindGap(shelf, width) == shelf.gaps.end())
                continue;
            if (!bestPage || shelf.height < bestPage->shelves[bestShelf].height) {
                bestPage = &page;
                bestShelf = i;
            }
        }
    }
    if (!bestPage) {
        bestPage = &Open(width, height);
        bestShelf = 0;
    }

    Page& page = *bestPage;
    const int rounded = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
    if (Page::Shelf& shelf = page.shelves[bestShelf]; IsEmpty(page, shelf) && shelf.height > rounded) {
        const Page::Shelf rest{shelf.y + rounded, shelf.height - rounded, shelf.gaps};
        shelf.height = rounded;
        page.shelves.insert(page.shelves.begin() + static_cast<std::ptrdiff_t>(bestShelf) + 1, rest);
    }
    Page::Shelf& shelf = page.shelves[bestShelf];
    const auto gap = FindGap(shelf, width);
    const Place place{static_cast<int>(bestPage - _pages.data()), gap->x, shelf.y};
    gap->x += width;
    gap->width -= width;
    if (gap->width == 0)
        shelf.gaps.erase(gap);
    return place;
}

Page& AtlasPages::Open(int width, int height) {
    auto page = std::ranges::find_if(_pages, [](const Page& page) { return !page.pixels; });
    if (page == _pages.end())
        page = _pages.emplace(_pages.end());
    page->width = std::max(kSize, width);
    page->height = std::max(kSize, height);
    page->pixels.reset(
        static_cast<Color*>(std::calloc(std::size_t(page->width) * page->height, sizeof(Color))));
    if (!page->pixels)
        throw std::bad_alloc();
    page->shelves = {{0, page->height, {{0, page->width}}}};
    page->changed.clear();
    return *page;
}

void AtlasPages::MakeRoom(int width, int height) {
    width += 2 * kEdge;
    height += 2 * kEdge;
    const auto hasRoom = [=](const Page& page) {
        return page.width >= width && std::ranges::any_of(page.shelves, [&](const Page::Shelf& shelf) {
                   return IsEmpty(page, shelf) && shelf.height >= height;
               });
    };
    if (std::ranges::none_of(_pages, hasRoom))
        Open(width, height);
}

AtlasPages::Place AtlasPages::Add(const Picture& picture) {
    const int width = picture.width + 2 * kEdge, height = picture.height + 2 * kEdge;
    _work += kWorkPerPicture + picture.pixels.size();
    const Place taken = Take(width, height);
    const Place place{taken.page, taken.x + kEdge, taken.y + kEdge};
    Page& page = _pages[place.page];
    for (int y = -kEdge; y < picture.height + kEdge; ++y) {
        const Color* from = &picture.At(0, std::clamp(y, 0, picture.height - 1));
        Color* to = &page.At(place.x, place.y + y);
        std::copy(from, from + picture.width, to);
        to[-1] = from[0];
        to[picture.width] = from[picture.width - 1];
    }
    MarkChanged(page, {taken.x, taken.y, width, height});
    return place;
}

void AtlasPages::Remove(const Place& place, int width) {
    Page& page = _pages[place.page];
    auto& shelves = page.shelves;
    const auto shelf = std::find_if(shelves.begin(), shelves.end(), [&](const Page::Shelf& candidate) {
        return candidate.y == place.y - kEdge;
    });
    assert(shelf != shelves.end());

    auto& gaps = shelf->gaps;
    const Page::Gap freed{place.x - kEdge, width + 2 * kEdge};
    auto gap =
        std::find_if(gaps.begin(), gaps.end(), [&](const Page::Gap& next) { return next.x > freed.x; });
    gap = gaps.insert(gap, freed);
    if (const auto next = gap + 1; next != gaps.end() && next->x == gap->x + gap->width) {
        gap->width += next->width;
        gaps.erase(next);
    }
    if (gap != gaps.begin() && (gap - 1)->x + (gap - 1)->width == gap->x) {
        (gap - 1)->width += gap->width;
        gaps.erase(gap);
    }

    if (!IsEmpty(page, *shelf))
        return;
    auto first = shelf, last = shelf;
    if (first != shelves.begin() && IsEmpty(page, *(first - 1)))
        --first;
    if (last + 1 != shelves.end() && IsEmpty(page, *(last + 1)))
        ++last;
    first->height = last->y + last->height - first->y;
    shelves.erase(first + 1, last + 1);
    const auto isEmpty = [](const Page& page) { return IsEmpty(page); };
    if (IsEmpty(page) && std::ranges::count_if(_pages, isEmpty) > 1)
        page = {};
}

Picture AtlasPages::Copy(const Place& place, int width, int height) const {
    Picture result(width, height);
    for (int y = 0; y < height; ++y) {
        const Color* from = &_pages[place.page].At(place.x, place.y + y);
        std::copy(from, from + width, &result.At(0, y));
    }
    return result;
}

} // namespace engine
