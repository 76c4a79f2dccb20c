/*
 * Runs a page of friends, either for sending gifts or for collecting them, with search, choice and
 * a list of rows. Refresh is the centre: it filters FriendManager's list into _dataList, cleans up
 * _selectDataList, reloads the rows and then sets the controls. The list asks ShowCell for rows,
 * which FriendItem fills; clicks in a row come back to the page through UpdateItemToggle and
 * ClickItemButton. _toggleType decides which list, limits and actions are used.
 */
#include "social/friends/FriendScrollviewController.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "framework/FrameTimer.h"
#include "net/NetWorkHelper.h"
#include "sdk/FacebookHelper.h"
#include "ui/effects/CoinCollectController.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "ui/windows/NoCollectionErrorObject.h"
#include "utility/StringUtility.h"

#include <unicode/unistr.h>

#include <set>

using engine::Node;

COMPONENT_TYPE(
    FriendScrollviewController,
    FIELD(_toggleType),
    FIELD(_list),
    FIELD(_rowTemplate),
    FIELD(_actionName),
    FIELD(_rowHeight),
    FIELD(_findName),
    FIELD(_clearFindName),
    FIELD(_selectAllToggle),
    FIELD(_button),
    FIELD(_countLeftText),
    FIELD(_controls),
    FIELD(_noFriendHint),
    FIELD(_notFoundHint),
    FIELD(_loading),
    OPTIONAL(_coinEffect),
    OPERATION(Find),
    OPERATION(OnSelectAll),
    OPERATION(OnHandle))
COMPONENT_TYPE(
    FriendItem,
    FIELD(_icon),
    FIELD(_nameText),
    FIELD(_levelText),
    FIELD(_goldText),
    FIELD(_chooseToggle),
    FIELD(_actionButton),
    FIELD(_actionText),
    FIELD(_sentHint),
    OPERATION(OnToggleClick),
    OPERATION(OnButtonClick))

namespace {

constexpr const char* kNoPicture = "Images/Icons/profile";
constexpr double kStay = 0.15;    // seconds until a row asks for its picture: it may only fly past
constexpr int kMostPictures = 20; // of rows that have gone, in memory: the window has made room for them

// However the letters of any script are written.
icu::UnicodeString Fold(const std::string& text) {
    // "ANNA" and "Anna" both become "anna", and "straße" is found by "STRASSE". Both sides of a
    // comparison have to go through this.
    return icu::UnicodeString::fromUTF8(text).foldCase();
}

} // namespace

void FriendScrollviewController::OnCreate() {
    _list->SetSource(this);
    _clearFindName->clicked.Add(this, [this] { _findName->SetValue(""); });
    FriendManager& friends = FriendManager::Instance();
    // A page listens only to the changes of its own list, so its type must be set before it is
    // created.
    auto& changed = _toggleType == FriendToggleType::Send ? friends.SendScrollViewHandler
                                                          : friends.CollectScrollViewHandler;
    changed.Add(this, &FriendScrollviewController::Refresh);
}

void FriendScrollviewController::OnEnable() {
    _findName->SetValue("");
    Find();
}

void FriendScrollviewController::OnFrame() {
    // Refresh stores the new number by way of UpdateControls, so this holds only once for each
    // change.
    if (_shownLeft != Left()) // a new day
        Refresh();
    const bool isEmpty = Friends().empty();
    // An empty list counts as loading only while friends can still arrive: not all are there, the
    // permission is given and the network works. Otherwise the player is told that there are none.
    const bool isLoading = isEmpty && !FriendManager::Instance().HasAllFriends() &&
        FacebookHelper::HaveUserFriends() && NetWorkHelper::NetworkCanReach();
    _loading->SetActive(isLoading);
    _noFriendHint->SetActive(isEmpty && !isLoading);
}

void FriendScrollviewController::Find() {
    // Results of a new search begin at the top. Refresh alone doesn't do this, as it also runs
    // after gifts and changes of the list.
    _list->ShowIndex(0);
    Refresh();
}

void FriendScrollviewController::Refresh() {
    _dataList.clear();
    const icu::UnicodeString wanted = Fold(_findName->Value());
    // An empty search keeps everybody; otherwise the text may stand anywhere in the name.
    std::ranges::copy_if(Friends(), std::back_inserter(_dataList), [&wanted](const Friend& data) {
        return wanted.isEmpty() || Fold(data->Name).indexOf(wanted) >= 0;
    });
    const std::set<Friend> friends(Friends().begin(), Friends().end());
    // Drops those who are no longer friends here or have been dealt with, and everybody when no
    // gifts are left for today. It checks against the full list and not the search result, so a
    // chosen friend stays chosen while the search hides the row.
    std::erase_if(_selectDataList, [&](const Friend& data) {
        return !friends.contains(data) || IsDone(*data) || Left() == 0;
    });
    // The rows are filled from both lists, so these must be finished before.
    _list->Reload();
    _clearFindName->GetNode().SetActive(!wanted.isEmpty());
    _controls->SetActive(!Friends().empty());
    _notFoundHint->SetActive(!Friends().empty() && _dataList.empty());
    UpdateControls();
}

void FriendScrollviewController::UpdateControls() {
    const FriendManager& friends = FriendManager::Instance();
    const int left = _shownLeft = Left();
    const int most = _toggleType == FriendToggleType::Send ? friends.SendMax() : friends.CollectMax();
    _countLeftText->text = "Times left : " + std::to_string(left) + "/" + std::to_string(most);
    _button->interactable = left > 0 && !_dataList.empty() && !_selectDataList.empty();

    const std::set<Friend> chosen(_selectDataList.begin(), _selectDataList.end());
    const auto isDone = [this](const Friend& data) { return IsDone(*data); };
    // Those already done count as chosen: with 5 rows, 2 of them done and the other 3 chosen, the
    // toggle for all is on.
    const auto isChosen = [&](const Friend& data) { return chosen.contains(data) || IsDone(*data); };
    _selectAllToggle->interactable = left > 0 && !std::ranges::all_of(_dataList, isDone);
    // For an empty list all_of is true, so without the first test a search that finds nobody would
    // switch the toggle on.
    _selectAllToggle->SetOn(!_dataList.empty() && std::ranges::all_of(_dataList, isChosen));
}

Node* FriendScrollviewController::ShowCell(engine::ListView& list, int index) {
    // The index must lie within _dataList, so that list may not change without a Reload.
    const Friend& data = _dataList[static_cast<std::size_t>(index)];
    const bool isDone = IsDone(*data);
    const bool isChosen = std::ranges::find(_selectDataList, data) != _selectDataList.end();
    // Counts rows handed out, not pictures. The 21st row sets the count back to 0 and clears out
    // the store, and then it begins again.
    if (++_newRows > kMostPictures) {
        _newRows = 0;
        SpriteStoreManager::Instance().Purge();
    }
    Node* row = list.TakeCell(_rowTemplate);
    // A friend who is done appears chosen but can't be switched, although not in _selectDataList.
    row->Get<FriendItem>()->Show(data, Left() > 0 && !isDone, isChosen || isDone, _actionName, *this);
    return row;
}

// --- what the player chooses

void FriendScrollviewController::UpdateItemToggle(bool on, const Friend& data) {
    // Removed first in either case, so that switching on twice doesn't put a friend into the
    // choice twice.
    std::erase(_selectDataList, data);
    if (on)
        _selectDataList.push_back(data);
    UpdateControls();
}

void FriendScrollviewController::OnSelectAll() {
    _selectDataList.clear();
    // Takes the rows that the search has left, including those already done; Refresh throws the
    // latter out again. Earlier choices outside the search are lost.
    if (_selectAllToggle->IsOn())
        _selectDataList = _dataList;
    Refresh();
}

// Serves the choice as a whole as well as other lists. The ids are copied out before anything is
// sent or collected, because Refresh changes the lists that the argument may refer to.
void FriendScrollviewController::Handle(const FriendManager::List& friends) {
    std::vector<std::string> ids;
    if (_toggleType == FriendToggleType::Send) {
        if (!NetWorkHelper::NetworkCanReach())
            return NoCollectionErrorObject::Instance()->Show();
        std::ranges::transform(friends, std::back_inserter(ids), &FriendData::ID, &Friend::operator*);
        // The answer may come after the page has gone. The Ref is then empty and nothing is
        // refreshed.
        FriendManager::Instance().SendGift(ids, [list = engine::Ref(this)] {
            if (list)
                list->Refresh();
        });
        return;
    }
    // Collecting goes by the id of the request, whereas sending goes by that of the friend.
    std::ranges::transform(friends, std::back_inserter(ids), &FriendData::RequestID, &Friend::operator*);
    // Coins fly only if at least one gift was really collected. Pages for sending have returned by
    // now and don't need the effect.
    if (FriendManager::Instance().CollectGifts(ids) > 0)
        _coinEffect->Show(true);
    Refresh();
}

// --- the two kinds of pages

const FriendManager::List& FriendScrollviewController::Friends() const {
    const FriendManager& friends = FriendManager::Instance();
    return _toggleType == FriendToggleType::Send ? friends.SendList() : friends.CollectList();
}

int FriendScrollviewController::Left() const {
    const FriendManager& friends = FriendManager::Instance();
    return _toggleType == FriendToggleType::Send ? friends.SendLeft() : friends.CollectLeft();
}

bool FriendScrollviewController::IsDone(const FriendData& data) const {
    // On a page for collecting nobody is ever done, so only the number left can lock its rows.
    return _toggleType == FriendToggleType::Send && FriendManager::IsSentToday(data);
}

// --- a row

void FriendItem::Show(
    const FriendScrollviewController::Friend& data,
    bool isUsable,
    bool isChosen,
    const std::string& actionName,
    FriendScrollviewController& list) {
    // The row is used again for other friends, so everything is set anew here. The data comes
    // first, because ShowIcon reads it.
    _data = data;
    _list = &list;
    ShowIcon();
    _nameText->text = data->Name;
    _levelText->text = "Level: " + std::to_string(data->Level);
    // A level of 0 hides the text instead of showing "Level: 0".
    _levelText->GetNode().SetActive(data->Level > 0);
    const auto credits = data->Gift.find(GiftType::Credit);
    // A gift without credits is shown as 0.
    _goldText->text =
        StringUtility::ConvertDigitalIntToString(credits == data->Gift.end() ? 0 : credits->second);
    _chooseToggle->SetOn(isChosen);
    _chooseToggle->interactable = isUsable;
    _actionButton->SetActive(isUsable);
    _actionText->text = actionName;
    _sentHint->SetActive(!isUsable);
}

// Runs when the row gets its friend and again when the picture has arrived, which is then found in
// the store.
void FriendItem::ShowIcon() {
    const std::string picture = SpriteStoreManager::Instance().GetSprite(_data->ID);
    _icon->sprite = picture.empty() ? kNoPicture : picture;
    _picture = engine::World::Current().atlas.Find(_icon->sprite);
    // A timer from the friend shown before would otherwise go on and start a download for a row
    // that may not need one.
    _download.Stop();
    if (picture.empty())
        _download = FrameTimer::Start(*this, kStay, [this] { DownloadIcon(); });
}

void FriendItem::DownloadIcon() {
    // By the time the picture arrives, the row may be gone or show somebody else. Only if it still
    // has the same friend is the icon drawn again.
    const Callback<> onArrival = [row = engine::Ref(this), data = _data] {
        if (row && row->_data == data)
            row->ShowIcon();
    };
    SpriteStoreManager::Instance().DownloadSprite(_data->ID, _data->ICON, onArrival);
}

void FriendItem::OnToggleClick() {
    // The toggle already has its new state here. The page changes its choice and the controls,
    // without reloading the rows.
    _list->UpdateItemToggle(_chooseToggle->IsOn(), _data);
}

// The list may show another friend in this row before it is done.
void FriendItem::OnButtonClick() {
    _list->ClickItemButton(FriendScrollviewController::Friend(_data));
}
