/*
 * Counts bombs that go off in quick succession and shows a picture for the series at the upper
 * edge. Each bomb restarts the same animation; when it runs out undisturbed, the count returns to
 * 0, so its duration is also the longest gap within a series. The first bomb only prepares place
 * and size, from the second on there is a picture and a sound.
 */
#include "presentation/board/BombComboEffect.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BombBlock.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "presentation/looks/LevelSounds.h"
#include "presentation/looks/UpperEdge.h"

namespace game {

DESCRIBE(BombComboEffect) {
    d.base<Scriptlet>();
    d.field("ANIMATION_DURATION_SECOND", &BombComboEffect::animationDurationSecond);
    d.field("comboPicturePlace", &BombComboEffect::comboPicturePlace);
    d.field("comboPicture", &BombComboEffect::comboPicture);
    d.field("russianPicture", &BombComboEffect::russianPicture);
}

void BombComboEffect::onCreate() {
    comboPicturePlace->setEnabled(false);
    S::di<BonusEffects>()->preDestroyStarted.add({this, &BombComboEffect::onBombDestroy});
}

// The end of a level blows up everything anyway.
void BombComboEffect::onBombDestroy(const Ref<MagicCandyBlock>& bomb) {
    auto result = S::di<AbstractInGameCycleController>()->currentGameResult();
    if (!bomb.as<BombBlock>() || result == GameResult::preWin || result == GameResult::preLoss) return;
    if (++bombFactor_ == 1) {
        // The first picture sets the size for the whole series, in either language, so
        // comboPicture must not be empty.
        float height = comboPicture[0]->size().y;
        comboPicturePlace->node()->setPosition(UpperEdge::place(height));
        size_ = UpperEdge::sizeOf(height);
    }
    // Without the edge the bombs still count, but show and play nothing; the next one asks again.
    if (bombFactor_ >= 2 && !edge_)
        edge_ = UpperEdge::take(strength, {this, [this] {
                                               comboPicturePlace->setEnabled(false);
                                               edge_.release();
                                           }});
    if (bombFactor_ >= 2 && edge_) {
        auto& pictures = Localization::language() == "Russian" ? russianPicture : comboPicture;
        // The second bomb takes picture 0. With three pictures the fifth bomb stays at picture 2,
        // and the sound, numbered from the picture, at series_4.
        size_t which = std::min(size_t(bombFactor_ - 2), pictures.size() - 1);
        comboPicturePlace->sprite = pictures[which];
        comboPicturePlace->setEnabled(true);
        LevelSounds::play("series_" + std::to_string(which + 2));
    }
    showing_.cancel();
    showing_ = Tween::value(node(), 0, float(animationDurationSecond), animationDurationSecond,
                            {this, &BombComboEffect::move})
                   .onComplete({this, &BombComboEffect::onAnimationFinish});
}

// Each further bomb makes it jump.
void BombComboEffect::move(float seconds) {
    // Largest at 0.125 s, with 1.15 of the size. The picture fades in the last 0.25 s: with 0.1 s
    // left its alpha is 0.4.
    float jump = seconds < 0.25f ? 0.15f * std::sin(seconds / 0.25f * 3.14f) : 0;
    float left = float(animationDurationSecond) - seconds;
    float size = size_ * (1 + jump);
    comboPicturePlace->node()->setLocalScale({size, size, 1});
    comboPicturePlace->colour.a = std::clamp(left / 0.25f, 0.f, 1.f);
}

void BombComboEffect::onAnimationFinish() {
    comboPicturePlace->setEnabled(false);
    edge_.release();
    bombFactor_ = 0;
}

}
