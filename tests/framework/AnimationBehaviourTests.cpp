#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "engine/view/Mesh.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/AnimatorEndCallBack.h"
#include "framework/AnimatorExtension.h"
#include "framework/SkeletonAnimationBehavior.h"
#include "framework/SkeletonBehaviour.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The view of an animation; it notes what it hears.
class Witness : public Component {
    COMPONENT(Witness, Component)
public:
    void Note(const std::string& what) { log += what + " "; }
    void OnA() { Note("A"); }
    void OnB() { Note("B"); }
    void OnKey(int key) { Note("key" + std::to_string(key)); }
    std::string TakeLog() { return std::exchange(log, ""); }
    std::string log;
};
COMPONENT_TYPE(Witness, OPERATION(Note))

// The content of these tests is what they write into "files"; the chest opens in 2 seconds.
struct AnimationBehaviours : testing::Test {
    AnimationBehaviours() { game.world.content.SetReader(ReadFrom(files)); }

    Node* Show(const std::string& components, const std::string& children = "") {
        files["View.json"] =
            R"({"components": {"Witness": {}, )" + components + R"(}, "children": [)" + children + "]}";
        for (const std::string& problem : CheckTemplates({"View.json"}))
            ADD_FAILURE() << problem;
        Node* view = Instantiate("View.json");
        witness = view->Get<Witness>();
        return view;
    }

    // Notes all that happens to a clip.
    void Listen(IAnimationBehaviour& animation, const std::string& clip) {
        const std::pair<AnimationEventType, const char*> kinds[] = {
            {AnimationEventType::Start, "+"},
            {AnimationEventType::Complete, "="},
            {AnimationEventType::Leave, "-"}};
        for (const auto& [type, sign] : kinds)
            animation.RegisteCallBack(
                type, clip, {witness, [view = witness, note = sign + clip] { view->Note(note); }});
    }

    std::map<std::string, std::string> files{{"chest", R"({
      "any": [{"to": "Idle", "on": "reset"}],
      "clips": {
        "Idle": {"length": 1, "loop": true, "next": [{"to": "Open", "on": "open"}]},
        "Open": {"length": 2, "next": [{"to": "Full"}], "events": [
          [0.5, "EventCall", "Shake"], [2, "EventCall", "Landed"]]},
        "Full": {"length": 0.5, "events": [[0, "Note", "operation"]]}}})"}};
    TestGame game;
    Witness* witness = nullptr;
};

constexpr const char* kChest =
    R"("Animator": {"file": "chest"}, "SkeletonAnimationBehavior": {"animator": ""})";

TEST_F(AnimationBehaviours, ReportClipsOfAnAnimatorOnceAndInOrderHoweverLongAFrameIs) {
    for (const double frame : {1 / 64.0, 4.0}) {
        Show(kChest);
        Node* other = Instantiate("View.json"); // plays the same file
        auto* chest = witness->GetNode().Get<SkeletonAnimationBehavior>();
        EXPECT_TRUE(chest->IsInitComplete());
        chest->Init();
        for (const std::string& clip : chest->GetAllAnimationNames())
            Listen(*chest, clip);
        for (const std::string event : {"Shake", "Landed", "Note"})
            chest->RegisteCallBack(
                AnimationEventType::Event, event, {witness, [this, event] { witness->Note(event); }});

        chest->SetTrigger("open");
        EXPECT_TRUE(chest->IsInState("Open")) << "without a frame";
        EXPECT_EQ(witness->TakeLog(), "-Idle +Open ");
        game.Play(4, frame);
        EXPECT_EQ(witness->TakeLog(), "Shake =Open Landed -Open +Full operation Note =Full ")
            << "frames of " << frame << " seconds";
        EXPECT_EQ(other->Get<SkeletonAnimationBehavior>()->GetCurAnimationName(), "Idle");
        witness->GetNode().Destroy();
        other->Destroy();
        game.world.Frame(0);
    }
}

TEST_F(AnimationBehaviours, CountAClipAsCompleteShortlyBeforeItsEnd) {
    Show(kChest);
    auto* chest = witness->GetNode().Get<SkeletonAnimationBehavior>();
    Listen(*chest, "Open");
    Listen(*chest, "misspelt");
    EXPECT_EQ(chest->GetDurationByName("Open"), 2);
    EXPECT_EQ(chest->GetDurationByName("misspelt"), 0);
    EXPECT_EQ(AnimatorExtension::GetAnimatorClipLengthByName(witness->GetNode().Get<Animator>(), "Open"), 2);

    chest->PlayAnimation("Open", false);
    chest->UpdateAnimation(1.955f);
    EXPECT_EQ(witness->TakeLog(), "+Open ");
    chest->UpdateAnimation(0.01f);
    EXPECT_EQ(witness->TakeLog(), "=Open ");

    chest->PlayAnimation("misspelt", false);
    game.world.Frame(0.1);
    EXPECT_EQ(witness->TakeLog(), "-Open +misspelt =misspelt ")
        << "or whoever waits for it would never go on";
}

TEST_F(AnimationBehaviours, HandEventsOnToOtherAnimators) {
    const std::string transmitor = R"(, "AnimationTransmitor": {"Animators": ["Lid", "Plain"]})";
    files["chest"] = R"({"clips": {
      "Idle": {"next": [{"to": "Open", "on": "open"}]},
      "Open": {"events": [[0.5, "EventCall", "Shake"], [1, "ConstTransmitInteger", "level", 3]]}}})";
    files["lid"] = R"({"clips": {
      "Shut": {"next": [{"to": "Shaken", "on": "Shake"}]},
      "Shaken": {"next": [{"to": "High", "if": "level", "is": 3}]},
      "High": {}}})";
    files["plain"] = R"({"clips": {"Shut": {}}})";
    Node* view = Show(kChest + transmitor, R"({"name": "Lid", "components": {"Animator": {"file": "lid"}}},
                                {"name": "Plain", "components": {"Animator": {"file": "plain"}}})");
    const Animator* lid = view->Find("Lid")->Get<Animator>();
    view->Get<SkeletonAnimationBehavior>()->SetTrigger("open");
    game.Play(0.75, 1 / 16.0);
    EXPECT_EQ(lid->Playing(), "Shaken") << "every event is a trigger for them too";
    game.Play(0.5, 1 / 16.0);
    EXPECT_EQ(lid->Playing(), "High");
    EXPECT_EQ(view->Find("Plain")->Get<Animator>()->GetInt("level"), 0) << "it has no such parameter";
}

TEST_F(AnimationBehaviours, LetCallbacksChangeWhatIsCalled) {
    Show(kChest);
    auto* chest = witness->GetNode().Get<SkeletonAnimationBehavior>();
    const auto type = AnimationEventType::Event;
    const Ref<Witness> other = Node::Create("other")->Add<Witness>();
    const auto change = [&] {
        chest->UnregisteCallBack(type, "E", {witness, &Witness::OnA});
        chest->RegisteCallBack(type, "E", {witness, &Witness::OnB});
        if (other)
            other->GetNode().Destroy();
    };
    chest->RegisteCallBack(type, "E", {witness, change});
    chest->RegisteCallBack(type, "E", {witness, &Witness::OnA});
    chest->RegisteCallBack(type, "E", {witness, &Witness::OnA});
    chest->RegisteCallBack(type, "E", {other.Get(), [this] { witness->Note("other"); }});
    chest->EventCall("E");
    EXPECT_EQ(witness->TakeLog(), "A A other ") << "the changes count from the next call";
    game.world.Frame(0);
    chest->EventCall("E");
    EXPECT_EQ(witness->TakeLog(), "B ");
}

TEST_F(AnimationBehaviours, ReportAnimationsOfASkeletonAndSwapItsPictures) {
    files["claw"] = R"({"clips": {
      "hang": {"length": 1}, "grab": {"length": 2, "events": [[1, "SetRewardRegion"]]}}})";
    for (const char* picture : {"old", "coins"})
        game.world.atlas.Add(picture, Picture(4, 4));
    Node* view = Show(
        R"("Skeleton": {"file": "claw"}, "PlaySymbolEffect": {},
           "SkeletonBehaviour": {"Skeleton": "", "OnInitComplete": [["Note", "ready"]]})",
        R"({"name": "gift", "position": [3, 4], "components": {"Image": {"sprite": "old"}}},
           {"name": "rope", "components": {"Mesh": {"sprite": "old"}}})");
    auto* claw = view->Get<SkeletonBehaviour>();
    EXPECT_EQ(claw->GetCurAnimationName(), "hang") << "the first one plays by itself";
    Listen(*claw, "hang");
    Listen(*claw, "grab");
    const auto swap = [&] {
        witness->Note("swap");
        claw->ChangeSlotRegion("gift", "coins");
    };
    claw->RegisteCallBack(AnimationEventType::Event, "SetRewardRegion", {witness, swap});
    game.Play(2, 1 / 16.0);
    EXPECT_EQ(witness->TakeLog(), "ready =hang =hang ");
    claw->PlayAnimation("grab", false);
    game.world.Frame(3);
    EXPECT_EQ(witness->TakeLog(), "-hang +grab swap =grab ");

    const Image* gift = view->Find("gift")->Get<Image>();
    const Mesh* rope = view->Find("rope")->Get<Mesh>();
    EXPECT_EQ(gift->sprite, "coins");
    claw->ChangeSlotRegion("gift", "no such region");
    claw->ChangeSlotRegion("no such slot", "coins");
    claw->ChangeSlotRegion("rope", "coins");
    EXPECT_EQ(gift->sprite, "coins");
    EXPECT_EQ(rope->sprite, "old") << "a mesh has its own operation";
    claw->ChangeSlotMeshRegion("rope", "coins");
    EXPECT_EQ(rope->sprite, "coins");
    EXPECT_EQ(claw->GetSlotPositionXByName("gift"), 3);
    EXPECT_EQ(claw->GetSlotPositionYByName("gift"), 4);
    EXPECT_EQ(claw->GetSlotPositionYByName("no such slot"), 0);
}

TEST_F(AnimationBehaviours, CallTheCallbacksOfANumberedMoment) {
    files["panel"] = R"({"clips": {
      "Shown": {"next": [{"to": "Hidden", "on": "Hide"}]},
      "Hidden": {"length": 1, "events": [[0.5, "OnAnimatorCallBack", 1], [1, "OnAnimationEnd"]]}}})";
    Show(
        R"("Animator": {"file": "panel"}, "AnimatorBehaviour": {"animator": ""}, "AnimatorEndCallBack": {})");
    auto* panel = witness->GetNode().Get<AnimatorBehaviour>();
    witness->GetNode().Get<AnimatorEndCallBack>()->Init([this] { witness->Note("end"); });
    for (const int key : {0, 1, 1})
        EXPECT_TRUE(panel->RegisteCallBack(key, {witness, &Witness::OnKey}));

    panel->SetTrigger("Hide", 1);
    game.Play(0.25, 1 / 16.0);
    EXPECT_EQ(witness->TakeLog(), "") << "the clip will call";
    game.Play(1, 1 / 16.0);
    EXPECT_EQ(witness->TakeLog(), "key1 key1 end ");

    panel->SetTrigger("Hide");
    EXPECT_EQ(witness->TakeLog(), "");
    panel->SetTrigger("Hide", 0);
    EXPECT_EQ(witness->TakeLog(), "key0 ") << "at once, for no clip would call";

    EXPECT_TRUE(panel->UnregisteCallBack(1, {witness, &Witness::OnKey}));
    panel->OnAnimatorCallBack(1);
    EXPECT_EQ(witness->TakeLog(), "key1 ") << "one registration is left";
    EXPECT_TRUE(panel->UnregisteCallBack(7, {witness, &Witness::OnKey}));
}

TEST_F(AnimationBehaviours, FollowTheStatesOfAnAnimator) {
    Node* view = Show(kChest + std::string(R"(,
           "AnimatorStateEvent": {"animator": "", "state": "Open",
             "OnStateEnterEvent": [["Note", "enter"]], "OnStateExitEvent": [["Note", "exit"]]},
           "RandomWaitTimePlay": {"animator": "", "state": "Idle", "RandomWaitSecond": 3})"));
    Animator* animator = view->Get<Animator>();
    EXPECT_EQ(animator->speed, 0) << "the first state counts as well";
    game.Play(3.1);
    EXPECT_EQ(animator->speed, 1);

    animator->SetTrigger("open");
    game.world.Frame(0.1);
    EXPECT_EQ(witness->TakeLog(), "enter ");
    animator->SetTrigger("reset");
    game.world.Frame(0.1);
    EXPECT_EQ(witness->TakeLog(), "exit ");
    EXPECT_EQ(animator->speed, 0);
    animator->Play("Open");
    EXPECT_EQ(animator->speed, 1) << "another state does not wait";

    animator->Play("Idle");
    view->SetActive(false);
    EXPECT_EQ(animator->speed, 1) << "nor is a node that is shown again held for ever";
}

} // namespace
