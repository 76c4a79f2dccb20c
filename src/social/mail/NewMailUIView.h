#pragma once
#include "engine/widgets/ListView.h"
#include "ui/windows/PopUpWithExitButton.h"
#include "userdata/MailInfor.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class SimpleCountDown;
struct MailCDEvent;

// The mailbox. It begins at the first gift that waits, for requests and offers may lie above.
class NewMailUIView : public PopUpWithExitButton, public engine::ListSource {
    COMPONENT(NewMailUIView, PopUpWithExitButton)
public:
    void OnCreate() override;
    void Show() override; // without what has been read
    void Hide() override;
    void BeginAtNewGift(); // that a code has just brought
    void RefreshUI();

private:
    int CellCount() override;
    float CellSize(int /*index*/) override { return 200; }
    engine::Node* ShowCell(engine::ListView& list, int index) override;
    void OnMailChange(const MailCDEvent&) { RefreshUI(); }
    void Begin();

    engine::Ref<engine::ListView> _list;
    engine::Ref<engine::Node> NoMailShowText;
    std::vector<std::string> MailIconSprites; // by type
    std::string NormalItemPrefab, CouponItemPrefab;
    bool _beginsAtNewGift = false;
};

// A mail in it. The row shows another one when the list has moved.
class NewMailItem : public engine::Component {
    COMPONENT(NewMailItem, engine::Component)
public:
    virtual void UpdateMailItem(const MailInfor& mail, const std::string& icon, NewMailUIView& window);
    void OnClickBannerButton();
    void OnClickDeleteButton();

protected:
    engine::Ref<engine::Image> MailIcon;
    engine::Ref<engine::Text> ContentText;

private:
    MailInfor _currMailInfor;
    engine::Ref<NewMailUIView> _window;
    engine::Ref<engine::Node> NewsTip;
    engine::Ref<engine::Text> CollectText;
    std::vector<engine::Ref<engine::Node>> BgObjs; // of what the player is asked for, of all else
};

// An offer, whose picture comes with it.
class CouponMailItem : public NewMailItem {
    COMPONENT(CouponMailItem, NewMailItem)
public:
    void UpdateMailItem(const MailInfor& mail, const std::string& icon, NewMailUIView& window) override;

private:
    engine::Ref<engine::Image> _background;
    std::vector<std::string> skins; // of the background: one or the other
    engine::Ref<engine::Node> CountDownObject;
    engine::Ref<SimpleCountDown> CountDownText;
};

// On the button that opens it: how many mails are unread, and whether there is an offer among them.
class MailUIState : public engine::Component {
    COMPONENT(MailUIState, engine::Component)
public:
    void OnStart() override;
    void OpenMailUI();

private:
    void UpdateState(const MailCDEvent& event);

    engine::Ref<engine::Node> _badge, DiscountObject;
    engine::Ref<engine::Text> NumText;
};
