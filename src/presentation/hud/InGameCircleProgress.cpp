/*
 * Collects charge from blasts and spends it when full. A blast sends a part to the meter, and only
 * its arrival adds charge, through setProgress(). onFrame() lets the picture climb towards
 * progress_, so what is shown lags behind what is counted. A full picture starts pulse(), which
 * calls itself through its tweens until it takes one filling off and raises useAmuletAction. While
 * pulseCur_ is not 0 the picture stands still, but charge that arrives still counts.
 */
#include "presentation/hud/InGameCircleProgress.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BombBlock.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/looks/LevelSounds.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(InGameCircleProgress) {
    d.base<Scriptlet>();
    d.field("meter", &InGameCircleProgress::meter);
    d.field("mainTexture", &InGameCircleProgress::mainTexture);
    d.field("pearl", &InGameCircleProgress::pearl);
    d.field("damagePart", &InGameCircleProgress::damagePart);
    d.field("powerUpEffect", &InGameCircleProgress::powerUpEffect);
    d.field("glowEffect", &InGameCircleProgress::glowEffect);
    d.field("progressDelta", &InGameCircleProgress::progressDelta);
    d.field("amuletToFull", &InGameCircleProgress::amuletToFull);
    d.field("chainMultiplicator", &InGameCircleProgress::chainMultiplicator);
    d.field("disableUntilLevel", &InGameCircleProgress::disableUntilLevel);
    d.field("pulsesCount", &InGameCircleProgress::pulsesCount);
    d.field("pulseDuration1", &InGameCircleProgress::pulseDuration1);
    d.field("pulseDuration2", &InGameCircleProgress::pulseDuration2);
    d.field("durationRate", &InGameCircleProgress::durationRate);
}

namespace {

const Colour grey{0.82f, 0.86f, 0.92f, 1};

float entry(const std::vector<float>& table, int index) {
    // An index outside the table takes the nearest end, so with the defaults a radius of 7 charges
    // 6, like a radius of 4. The table must not be empty.
    return table[size_t(std::clamp(index, 0, int(table.size()) - 1))];
}

int coloursOf(const InGameModel& level) {
    std::set<int> colours;
    for (auto& rule : level.generationRulesModels)
        for (int id : rule->blocks)
            if (auto model = InGameModel::byId(level.blockBank, id); model && model->isBasicColored())
                colours.insert(id);
    return int(colours.size());
}

}

void InGameCircleProgress::show(const Ref<FMInGameCycleController>& session) {
    session_ = session;
    // A pulse left from before would go on calling pulse() and could take a filling off the new
    // meter.
    Tween::cancelAll(pearl->node());
    pulseCur_ = 0;
    progress_ = 0;
    mainTexture->fillAmount = 0;
    chains_.clear();
    pearl->colour = grey;
    lastPart_ = Time::now();
    meter->setActive(isShownIn(*session->currentLvl()));
    int amount = int(session->grid()->level().accumulatableBoostAmount);
    // The level's own amount goes before the table, where five colours, for example, give 12.
    toFull_ = amount ? float(amount) : entry(amuletToFull, coloursOf(session->grid()->level()));
    S::di<BonusEffects>()->preDestroyStarted.add({this, &InGameCircleProgress::onBlast});
}

bool InGameCircleProgress::isShownIn(const LvlModel& level) const {
    return RuxaLevelManager::getOpeningNumber(level) >= disableUntilLevel;
}

void InGameCircleProgress::multiplyProgressDelta(float multiplier) {
    // Changes the table itself, so calls add up: two with 2 make each charge four times as large.
    for (float& charge : progressDelta) charge *= multiplier;
}

// The part rises over the blast first, then it flies to the meter.
void InGameCircleProgress::onBlast(const Ref<MagicCandyBlock>& bonus) {
    auto result = session_->currentGameResult();
    if (!meter->isActive() || result == GameResult::preWin || result == GameResult::win ||
        !bonus->blockModel->isSecondLevelItem())
        return;
    float charge = entry(progressDelta, bonus.as<BombBlock>() ? bonus->radius() : 1);
    int colour = bonus->deathColor;
    // Counted at the blast and not on arrival, so the first part to land already knows that others
    // of its colour are on the way.
    ++chains_[colour].blasts;

    lastPart_ = Time::now();
    auto part = instantiate(damagePart, meter);
    part->setActive(true);
    Vec3 from = bonus->node()->position(), to = meter->position();
    from.z = to.z;
    Vec3 above = from + Vec3(chance_.range(0.5f, 0.7f), chance_.range(1.f, 1.4f), 0);
    Vec3 rise = above - from, way = to - above;
    BezierPath path;
    path.add(from, from + rise * Vec3(0.7f, 0.2f, 0), above - rise * Vec3(0.2f, 0.6f, 0), above);
    path.add(above, above + way * Vec3(0.2f, 0.6f, 0), to - way * Vec3(0.7f, 0.2f, 0), to);
    part->setPosition(from);
    // The time follows the straight lengths, not the curve: 1.2 up and 5 across give 6.2 * 0.14,
    // about 0.87 seconds.
    Tween::bezier(part, path, double((rise.length() + way.length()) * durationRate))
        .ease(Ease::InOutQuad)
        .onComplete({this, [this, part, charge, colour] {
                         destroy(part);
                         onArrival(charge, colour);
                     }});
}

void InGameCircleProgress::onArrival(float charge, int colour) {
    auto& chain = chains_[colour];
    // Two parts of 3 under way at once bring 4.5 each. If the first lands before the second blast,
    // its chain ends and each brings 3.
    setProgress(progress_ + charge * (chain.blasts > 1 ? chainMultiplicator : 1));
    if (++chain.arrived >= chain.blasts) chains_.erase(colour);
    powerUpEffect->setActive(false);
    powerUpEffect->setActive(true);
    LevelSounds::play("multicolorEnergyDestroy");
    charged.raise();
}

void InGameCircleProgress::setProgress(float value) {
    // Less than before means that charge was spent, so the picture climbs again from empty.
    if (value < progress_) mainTexture->fillAmount = 0;
    progress_ = value;
    // Covers the missing share in about a second, but no slower than 0.1 per second: from 0.25 to
    // 0.5 the speed is 0.25, from 0.2 to 0.25 it is 0.1.
    currentSpeed_ = std::max(std::min(value / toFull_, 1.f) - mainTexture->fillAmount, 0.1f);
}

void InGameCircleProgress::onFrame() {
    constexpr double glowsAfter = 5; // seconds
    if (glowEffect) glowEffect->setActive(Time::now() - lastPart_ > glowsAfter);
    if (!session_ || pulseCur_) return;
    float wanted = std::min(1.f, progress_ / toFull_), before = mainTexture->fillAmount;
    mainTexture->fillAmount = std::min(wanted, before + currentSpeed_ * float(Time::delta()));
    hearCharge(mainTexture->fillAmount > before);
    if (mainTexture->fillAmount >= 1 && canPulse) pulse();
}

// It goes on where it was, and begins anew with an empty meter.
void InGameCircleProgress::hearCharge(bool isRising) {
    const std::string sound = "multicolorCharge";
    auto& sounds = AudioManager::instance()->soundController();
    // Tested first, because a full meter ends the sound, while a mere halt in the climb only
    // pauses it.
    if (mainTexture->fillAmount >= 1 && chargeSoundState_ != SoundState::stopped) {
        sounds.stop(sound);
        chargeSoundState_ = SoundState::stopped;
    } else if (isRising && chargeSoundState_ != SoundState::playing) {
        if (chargeSoundState_ == SoundState::paused)
            sounds.unpause(sound);
        else
            sounds.play(sound);
        chargeSoundState_ = SoundState::playing;
    } else if (!isRising && chargeSoundState_ == SoundState::playing) {
        sounds.pause(sound);
        chargeSoundState_ = SoundState::paused;
    }
}

void InGameCircleProgress::pulse() {
    if (pulseCur_ == 0) {
        pearl->colour = {};
        LevelSounds::play("multicolorFullyCharged");
    }
    // With 6 there are three rises and three falls, 3 * (0.3 + 0.7) = 3 seconds. An even count
    // brings the pearl back to its plain size.
    if (pulseCur_ < pulsesCount) {
        bool grows = pulseCur_++ % 2 == 0;
        Tween::scale(pearl->node(), grows ? 1.18f : 1, grows ? pulseDuration1 : pulseDuration2)
            .ease(Ease::InOutQuad)
            .onComplete({this, &InGameCircleProgress::pulse});
        return;
    }
    pulseCur_ = 0;
    pearl->colour = grey;
    // What was too much stays: 13.5 of 12 leaves 1.5. This comes before the event, so listeners
    // find the meter already begun anew.
    setProgress(progress_ - toFull_);
    useAmuletAction.raise();
}

}
