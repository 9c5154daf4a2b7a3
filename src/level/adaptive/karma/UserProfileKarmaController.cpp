/*
 * Keeps two values in the profile: base karma, which recount moves when a level's data is added,
 * and an override, which onBoostUsed sets and recount counts down level by level. getKarmaForLevel
 * reads them through currentKarma, or works out a value from the tries at one level, as the
 * level's version says. The rules come from a KarmaParametersProvider and are fetched anew for
 * each event, so a server answer takes effect with the next one. initialize has to run first with
 * an FMUserProfile: the other methods use profile_ and parameters_ unchecked.
 */
#include "level/adaptive/karma/UserProfileKarmaController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "level/Events.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/FMUserProfile.h"
#include "level/adaptive/karma/ISearchReport.h"
#include "level/adaptive/karma/KarmaParametersProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(UserProfileKarmaController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

float UserProfileKarmaController::karmaFor(const LvlModel& level) {
    if (forcedKarma) return FMUserProfile::clamp(*forcedKarma);
    auto karma = D::i<UserProfileKarmaController>();
    return karma ? karma->getKarmaForLevel(level) : 0;
}

void UserProfileKarmaController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(profile);
    profile_ = std::dynamic_pointer_cast<FMUserProfile>(profile);
    if (!profile_) return; // a product without karma
    auto self = std::static_pointer_cast<UserProfileKarmaController>(shared_from_this());
    // Comes after the check above, so that who finds the controller in the registry, as karmaFor
    // does, can rely on profile_.
    ComponentProvider::registerComponent<UserProfileKarmaController>(self);
    parameters_ = std::make_shared<KarmaParametersProvider>();
    parameters_->load();
    profile_->levelDataAdded.add({this, &UserProfileKarmaController::onLevelDataAdded});
    subscribe<BoostUsed>({this, &UserProfileKarmaController::onBoostUsed});
}

float UserProfileKarmaController::getKarmaForLevel(const LvlModel& level) const {
    // A level without an in-game model counts as noKarma. That is why computePerLevelKarma can use
    // inGame() without a check.
    int version = level.inGame() ? AdaptivityVersionController::versionOf(*level.inGame())
                                 : AdaptivityVersionModel::noKarma;
    if (version == AdaptivityVersionModel::noKarma) return 0;
    if (version == AdaptivityVersionModel::perLevelKarma) return computePerLevelKarma(level);
    return profile_->currentKarma();
}

// Rises in a straight line from 0 at the expected tries to 10 at the critical ones. With 4
// expected and criticalK 1.5, critical is 6: try 4 gives 0, try 5 gives 5, and from try 6 on it is
// 10.
float UserProfileKarmaController::computePerLevelKarma(const LvlModel& level) const {
    auto parameters = D::i<GameParameters>();
    if (!parameters) return 0;
    auto perLevel = parameters->data()["perLevelKarma"];
    float criticalK = perLevel.getFloat("criticalK", 1.5f);
    float attemptMoves = perLevel.getFloat("attemptMoves", 0);
    std::string title = level.title(), episode = level.episode() ? level.episode()->name() : "";
    // One more than the finished attempts at this level, wherever they stand in the history. An
    // attempt given up too early is left out: with attemptMoves 0.5, 9 of 20 moves are too few,
    // since 9 < 10.
    auto tries = 1 + std::ranges::count_if(profile_->levelModels(), [&](auto& attempt) {
                     return attempt.isOver() && attempt.level == title && attempt.episode == episode &&
                            float(attempt.movesUsed) >= attemptMoves * float(attempt.movesTotal);
                 });
    int expected = level.inGame()->attempts;
    if (tries <= expected) return 0;
    float critical = std::nearbyint(criticalK * float(expected));
    // Keeps the divisor below at 1 or more. With 1 expected and criticalK 1.4, rounding gives 1,
    // which would divide by zero; critical becomes 2 instead.
    if (critical <= float(expected)) critical = float(expected + 1);
    return std::clamp(10 * float(tries - expected) / (critical - float(expected)), 0.f, 10.f);
}

namespace {

// Beyond its end a list goes on with its last value.
float valueAt(const std::vector<float>& list, int place) {
    // place must not be negative. In the shipped list for wins, 7 values long, 9 wins read the one
    // at index 6, -1.5.
    return list.empty() ? 0 : list[std::min(place, int(list.size()) - 1)];
}

// A level that adapts to nobody still counts for those that do, by the rules of the player's group.
bool useKarmaFix() {
    auto versions = D::i<AdaptivityVersionController>();
    if (!versions) return false;
    auto& level = versions->adaptivityVersionModel();
    return (level.version == AdaptivityVersionModel::noKarma ? versions->originalVersionModel() : level)
        .useKarmaFix;
}

std::string signedText(float value) { return (value < 0 ? "" : "+") + Text::toText(value); }

}

void UserProfileKarmaController::onLevelDataAdded() {
    // Has to be read before recount, which overwrites it.
    float before = profile_->baseKarma();
    std::string rule = recount();
    auto versions = D::i<AdaptivityVersionController>();
    auto search = SceneComponentProvider::getComponent<ISearchReport>();
    auto& levels = profile_->levelModels();
    // Read after recount, which has already taken off the level just played: an override set for 3
    // levels shows 2 after the first.
    int left = profile_->carmaOverrideAttemptsLeft();
    std::string boost =
        left > 0 ? Text::format("; {0} by a boost, levels left: {1}", profile_->overrideKarma(), left) : "";
    DebugConsole::log(Text::format("Karma {0} -> {1} after {2}: {3}{4}; version {5}; {6}", before,
                                   profile_->baseKarma(), levels.empty() ? "no level" : levels.back().level,
                                   rule, boost, versions ? versions->adaptivityVersionModel().version : 0,
                                   search ? search->searchReport() : "no search"));
}

// The order of the checks matters: beginners are left alone, the first level with karma resets
// all, and only then does the last attempt move anything. The text returned is just for the log.
std::string UserProfileKarmaController::recount() {
    constexpr int firstLevel = FMUserProfile::disableUntilLevel + 1;
    if (!profile_->isKarmaOn()) return "a beginner";
    // Holds until a higher level is won, so losses at the next level also end here and leave karma
    // at 0.
    if (profile_->maximalWonLevel() == firstLevel) {
        profile_->setBaseKarma(0);
        profile_->setOverrideKarma(0);
        profile_->setCarmaOverrideAttemptsLeft(0);
        return "it begins";
    }
    if (profile_->levelModels().empty()) return "no level";
    // Wins and losses alike use up a level of the override. Base karma goes on moving underneath,
    // and is up to date when the override ends.
    if (int left = profile_->carmaOverrideAttemptsLeft(); left > 0)
        profile_->setCarmaOverrideAttemptsLeft(left - 1);
    auto& last = profile_->levelModels().back();
    std::string rule = last.isWin ? recountAfterWin(last.stars) : recountAfterLoss(last.progress);
    // Until startFromLevel is won, base karma has a floor of 0. With 24 there and 23 as the
    // highest level won, a win that leads from 0.3 to -0.8 is put back to 0.
    if (profile_->maximalWonLevel() >= parameters_->karma().startFromLevel || profile_->baseKarma() >= 0)
        return rule;
    profile_->setBaseKarma(0);
    return rule + ", not below 0 yet";
}

// The win just added is already counted, so wins is at least 1 and index 0 of that list isn't read
// here. By the shipped lists a third win in a row with 2 stars costs 0.8 + 0.2 = 1, while a first
// win costs nothing for the row.
std::string UserProfileKarmaController::recountAfterWin(int stars) {
    auto& rules = parameters_->karma();
    int wins = countSuccessiveWins();
    // With the fix, a win without stars is treated as one with a single star: by the shipped list
    // -0.1 and not 0.
    float byStars = valueAt(rules.decreaseOnStars, !stars && useKarmaFix() ? 1 : stars);
    float byWins = valueAt(rules.decreaseOnSuccessiveWins, wins);
    profile_->setBaseKarma(profile_->baseKarma() + byStars);
    profile_->setBaseKarma(profile_->baseKarma() + byWins);
    return Text::format("win {0} in a row with {1} stars: {2} {3}", wins, stars, signedText(byWins),
                        signedText(byStars));
}

std::string UserProfileKarmaController::recountAfterLoss(float progress) {
    auto& rules = parameters_->karma();
    int attempt = countAttempts();
    // Looked up before karma is set, because the row depends on the karma before the loss;
    // afterwards it could be another cell than the one applied. It serves the log, where null
    // means that karma stayed. The table counts attempts from 0, countAttempts from 1.
    auto* cell = rules.findCell(profile_->baseKarma(), attempt - 1, progress, useKarmaFix());
    profile_->setBaseKarma(rules.recountKarma(profile_->baseKarma(), attempt - 1, progress, useKarmaFix()));
    std::string rule = !cell              ? "beyond the table"
                       : cell->isAbsolute ? "=" + Text::toText(cell->value)
                                          : signedText(cell->value);
    return Text::format("try {0} lost at {1} %: {2}", attempt, int(progress * 100), rule);
}

int UserProfileKarmaController::countSuccessiveWins() const {
    int count = 0;
    // Wins count across different levels. Win, loss, win, win gives 2; an attempt that is neither
    // won nor over neither adds to the row nor breaks it.
    for (auto& attempt : profile_->levelModels())
        if (attempt.isWin)
            ++count;
        else if (attempt.isOver())
            count = 0;
    return count;
}

// Needs a history that isn't empty, which recount has checked. Another level in between starts the
// count again: two tries at A, one at B and one more at A give 1.
int UserProfileKarmaController::countAttempts() const {
    auto& last = profile_->levelModels().back();
    int count = 0;
    for (auto& attempt : profile_->levelModels())
        if (attempt.level != last.level || attempt.episode != last.episode)
            count = 0;
        else if (attempt.isOver())
            ++count;
    // At least 1 even if the last attempt isn't marked as over, so that attempt - 1 is never
    // negative in the table.
    return std::max(1, count);
}

// Who pays for help gets more of it for some levels. What the game gives doesn't count.
void UserProfileKarmaController::onBoostUsed(const BoostUsed& event) {
    static const std::set<std::string> freeOnes{
        "boostScrew",   "inGameMulticolorLimited", "inGameBombLimited", "inGameBomb", "inGameTnt",
        "inGameBigTnt", "inGameMulticolor"};
    constexpr int earlyMoves = 6;
    if (!profile_->isKarmaOn() || freeOnes.contains(event.boostName)) return;
    auto session = SceneComponentProvider::getComponent<AbstractInGameCycleController>();
    // Extra moves in the first steps don't count as help; without a session there is no step to go
    // by, and they do count.
    if (event.boostName == "additionalMoves" && session && session->currentStep() < earlyMoves) return;
    auto& rules = parameters_->karma();
    int left = profile_->carmaOverrideAttemptsLeft();
    float karma = profile_->currentKarma();
    // While an override runs, each further boost adds 2 to it. Otherwise positive karma is doubled
    // within 3 to 8, so 1 gives 3, 3 gives 6 and 5 gives 8; at 0 or below the fixed value of the
    // rules is taken.
    if (left > 0)
        karma = profile_->overrideKarma() + 2;
    else if (karma > 0)
        karma = std::clamp(2 * karma, 3.f, 8.f);
    else
        karma = event.isPreInGameBoost ? rules.overrideValueAmulet : rules.overrideValueBooster;
    profile_->setOverrideKarma(karma);
    // A boost during a running override raises its karma but doesn't prolong it.
    if (left <= 0)
        profile_->setCarmaOverrideAttemptsLeft(event.isPreInGameBoost ? rules.overrideAttemptsAmulet
                                                                      : rules.overrideAttemptsBooster);
    profile_->saveUserProfile();
}

}
