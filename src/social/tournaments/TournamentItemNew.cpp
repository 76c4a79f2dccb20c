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

void TournamentItemNew::Update(
    const std::string& pictureAddress, bool isSelf, const std::vector<std::string>& texts) {
    if (HeadIcon)
        ShowPicture(pictureAddress);
    for (const auto& tag : Tags)
        tag->SetActive(isSelf);
    for (std::size_t i = 0; i < Texts.size(); ++i)
        Texts[i]->text = i < texts.size() ? texts[i] : "";
    for (const auto& text : TextsWithTag)
        text->color = isSelf ? TagColor : NormalColor;
}

void TournamentItemNew::ShowPicture(const std::string& address) {
    _currIconUrlMD5 = StringUtility::GetStringMD5(address);
    _counter.StopCounter();
    if (TryShowPicture())
        return;
    HeadIcon->sprite = DefaultSprite;
    if (address.empty()) // who isn't logged in anywhere has none
        return;
    SpriteStoreManager::Instance().DownloadSprite(_currIconUrlMD5, address);
    _counter.StartCounter(/*t=*/1, /*repeat=*/-1);
}

bool TournamentItemNew::TryShowPicture() {
    const std::string picture = SpriteStoreManager::Instance().GetSprite(_currIconUrlMD5);
    if (!picture.empty())
        HeadIcon->sprite = picture;
    return !picture.empty();
}

void TournamentItemNew::OnFrame() {
    if (_counter.Counter(static_cast<float>(engine::World::Current().clock.Delta())) && TryShowPicture())
        _counter.StopCounter();
}
