/*
 * Splits a time into four digits and can make them pulse as a warning. TimerFlickerEffect starts
 * one PingPongAnim per digit on a host, and as both wait between steps, they check after each wait
 * whether their objects still exist.
 */
#include "social/tournaments/CountTimeUI.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(CountTimeUI, FIELD(M1), FIELD(M2), FIELD(S1), FIELD(S2), OPERATION(SerValue))

std::array<Text*, 4> CountTimeUI::Digits() const {
    return {M1, M2, S1, S2};
}

void CountTimeUI::SerValue(int seconds) {
    // Hours are dropped: 3,725 seconds are 62 minutes and 5 seconds, and show as 02 and 05.
    const int minutes = seconds / 60 % 60;
    seconds %= 60;
    M1->text = std::to_string(minutes / 10);
    M2->text = std::to_string(minutes % 10);
    S1->text = std::to_string(seconds / 10);
    S2->text = std::to_string(seconds % 10);
}

void CountTimeUI::SetValue(TimeSpan time) {
    SerValue(static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(time).count()));
}

void CountTimeUI::SetTimerColor(const Color& color) {
    for (Text* digit : Digits())
        digit->color = color;
}

Step CountTimeUI::TimerFlickerEffect(
    Ref<Component> host, int times, float duration, float loopTime, float targetScale, float smallScale) {
    // Three times means starts at 0, 1 and 2 seconds. A duration above one second lets the pulses
    // of a digit overlap.
    for (const Ref<CountTimeUI> self = this; times > 0 && host && self; --times) {
        for (Text* digit : Digits())
            host->Start(PingPongAnim(digit, duration, loopTime, targetScale, smallScale));
        co_await Seconds(1);
    }
}

Step CountTimeUI::PingPongAnim(
    Ref<Text> text, float duration, float loopTime, float largeScale, float smallScale) {
    const Vec3 ownScale = GetNode().GetPlace().scale;
    const Ref<Node> digit = &text->GetNode();
    StepHost motions;
    // Whole half-swings are played: a duration of 1 with a loopTime of 0.4 takes three, 1.2
    // seconds. loopTime must be positive, or the duration never runs out.
    for (bool grows = true; digit && duration > 0; grows = !grows) {
        const float scale = grows ? largeScale : smallScale;
        motions.Start(ScaleTo(digit, {scale, scale, 1}, loopTime));
        motions.Start(FadeTo(digit, grows ? 1 : 0.5f, loopTime));
        co_await Seconds(loopTime);
        duration -= loopTime;
    }
    motions.StopAll();
    if (digit)
        digit->SetScale(ownScale);
    // A swing that ended small left the digit at half opacity, so it is made full again within
    // about a frame.
    co_await FadeTo(digit, 1, static_cast<float>(World::Current().clock.Delta()));
}
