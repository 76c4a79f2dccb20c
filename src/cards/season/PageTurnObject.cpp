/*
 * Shows one page of a list at a time and hides the button that would lead past either end. The
 * buttons and Open both go through PageTurn to ToPage, which alone changes the page number.
 */
#include "cards/season/PageTurnObject.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"

#include <algorithm>

COMPONENT_TYPE(PageTurnObject, FIELD(pages), FIELD(prevBtn), FIELD(nextBtn), OPTIONAL(hideBtn))

void PageTurnObject::OnCreate() {
    prevBtn->clicked.Add(this, [this] { PageTurn(-1); });
    nextBtn->clicked.Add(this, [this] { PageTurn(1); });
    if (hideBtn)
        hideBtn->clicked.Add(this, [this] { GetNode().SetActive(false); });
    ToPage(0);
}

void PageTurnObject::Open(int offset) {
    PageTurn(offset);
    GetNode().SetActive(true);
}

// One beyond the last page shows nothing.
void PageTurnObject::ToPage(int page) {
    const int count = static_cast<int>(pages.size());
    // The upper bound is count itself: with 3 pages, 3 is allowed, and from there the previous
    // button leads back to 2.
    _currentPage = std::clamp(page, 0, count);
    for (int i = 0; i < count; ++i)
        pages[i]->SetActive(i == _currentPage);
    prevBtn->GetNode().SetActive(_currentPage > 0);
    nextBtn->GetNode().SetActive(_currentPage < count - 1);
}
