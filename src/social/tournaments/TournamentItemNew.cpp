/*
 * Fills one line of the ranking with texts, colours and a picture. Texts are set at once, while
 * the picture waits for a counter that OnFrame advances: it is then taken from the store, or
 * downloaded and looked for again until it is there.
 */
#include "social/tournaments/TournamentItemNew.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    TournamentItemNew,
    OPTIONAL(HeadIcon),
    FIELD(DefaultSprite),
    FIELD(Tags),
    FIELD(Texts),
    FIELD(TextsWithTag),
    FIELD(NormalColor),
    FIELD(TagColor))

namespace {

constexpr float kPause = 0.05f; // seconds between the pictures of two lines

} // namespace

void TournamentItemNew::Update(
    const std::string& pictureAddress, bool isSelf, const std::vector<std::string>& texts) {
    if (HeadIcon)
        ShowPicture(pictureAddress);
    for (const auto& tag : Tags)
        tag->SetActive(isSelf);
    // Fields beyond the given texts are emptied, so a reused line keeps nothing old.
    for (std::size_t i = 0; i < Texts.size(); ++i)
        Texts[i]->text = i < texts.size() ? texts[i] : "";
    for (const auto& text : TextsWithTag)
        text->color = isSelf ? TagColor : NormalColor;
}

// Pictures come one after the other: those of a whole list would hold up a frame.
void TournamentItemNew::ShowPicture(const std::string& address) {
    const std::string key = StringUtility::GetStringMD5(address);
    // The same address again changes nothing once the counter rests; while it still runs, the wait
    // begins anew.
    if (key == std::exchange(_currIconUrlMD5, key) && !_counter.IsCountering())
        return;
    if (HeadIcon->sprite.empty())
        HeadIcon->sprite = DefaultSprite;
    _address = address;
    // The delay grows with the position: the third line waits 0.15 seconds.
    _counter.StartCounter(kPause * static_cast<float>(GetNode().SiblingIndex() + 1), /*repeat=*/0);
}

void TournamentItemNew::OnFrame() {
    if (!_counter.Counter(static_cast<float>(engine::World::Current().clock.Delta())))
        return;
    SpriteStoreManager& pictures = SpriteStoreManager::Instance();
    if (const std::string picture = pictures.GetSprite(_currIconUrlMD5); !picture.empty()) {
        HeadIcon->sprite = picture;
        return _counter.StopCounter();
    }
    HeadIcon->sprite = DefaultSprite;
    if (_address.empty()) // there is none, or it is on its way
        return;
    // Taking the address out makes this the only download; later firings just look into the store.
    pictures.DownloadSprite(_currIconUrlMD5, std::exchange(_address, ""));
    _counter.StartCounter(/*t=*/1, /*repeat=*/-1);
}
