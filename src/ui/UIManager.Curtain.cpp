/*
 * Fades a black image by tweening its alpha, 1 for closed and 0 for open. Plain fades pass only
 * while the sheet lock is off; sheet fades set or release the lock and run regardless of it. A
 * timed opening switches the image off at its end.
 */
#include "ui/UIManager.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"
#include "engine/base/Time.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/TextureImage.h"

void UIManager::FadeOut(float seconds) {
    if (!_curtainSheetLock) CloseCurtain(seconds);
}

void UIManager::FadeIn(float seconds) {
    if (!_curtainSheetLock) OpenCurtain(seconds);
}

Routine UIManager::FadeInWithDelay(float realDelay, float seconds) {
    DebugManager::Log(Concat("Starting FadeIN with delay - ", realDelay));
    // Waits in real time, so stopped game time does not hold it up; the lock is checked only
    // afterwards, in FadeIn.
    co_await RealSeconds(realDelay);
    FadeIn(seconds);
}

void UIManager::SheetFadeOut(float seconds) {
    _curtainSheetLock = true;
    CloseCurtain(seconds);
}

void UIManager::SheetFadeIn(float seconds) {
    _curtainSheetLock = false;
    OpenCurtain(seconds);
}

void UIManager::CloseCurtain(float seconds) { FadeCurtain(1, seconds, {}); }

// At once, it leaves a running fade alone, which goes on unseen. While time stands it would never rise by degrees.
void UIManager::OpenCurtain(float seconds) {
    if (seconds > 0 && Time::Scale() > 0) return FadeCurtain(0, seconds, [this] { DeactivateCurtain(); });
    ChangeCurtainAlpha(0);
    DeactivateCurtain();
}

void UIManager::FadeCurtain(float alpha, float seconds, std::function<void()> onEnd) {
    curtain->object->SetActive(true);
    // Otherwise two tweens would write the alpha. The new one starts from the present value: a
    // closing interrupted at 0.4 opens from 0.4.
    Tweens::Stop(object, TweenKind::Value);
    if (seconds <= 0) return ChangeCurtainAlpha(alpha);
    Tweens::Value(object, curtain->color.a, alpha, std::bind_front(&UIManager::ChangeCurtainAlpha, this),
                  {.seconds = seconds, .onEnd = std::move(onEnd)});
}

void UIManager::ChangeCurtainAlpha(float alpha) { curtain->color = Color::BLACK.WithAlpha(alpha); }
void UIManager::DeactivateCurtain() { curtain->object->SetActive(false); }
