/*
 * Turns the settings into a chain of constellations, once, and keeps the player's progress along
 * it in persistent prefs. place() picks the saved progress and changesTo() turns a new one into
 * data changes; levelsDone(), nextLevel() and nextLight() are worked out from it at each call, so
 * they follow what was last saved. Won levels that wait are counted apart, under wonKey.
 * nextLight() says what one of them will do, and light() then saves that step together with the
 * lowered count and the reward.
 */
#include "live/darkmode/DarkModeModel.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/ImmortalInAppProductController.h"
#include "live/darkmode/SkyPlace.h"
#include "models/catalogue/SeasonModel.h"
#include "models/ingame/LevelNumbers.h"

namespace game {

namespace {

// The spelling of these keys is part of the saved data: under a corrected key, nothing that
// players have stored would be found.
constexpr const char *startedKey = "dm_started", *constellationKey = "dm_current_constellation",
                     *shownKey = "dm_last_constellation", *starKey = "dm_current_star",
                     *levelKey = "dm_current_lvl", *wonKey = "dm_compleated_lvl",
                     *completedKey = "dm_compleated_constellation", *closeKey = "dm_show_close_popup",
                     *arrowKey = "dm_show_play_button_arrow";

// A missing service, a missing pref and a negative number all give 0.
int numberOf(const char* key) {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs ? std::max(0, prefs->getInt(key, 0)) : 0;
}

std::string textOf(const char* key) {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs ? prefs->getString(key, "") : "";
}

void write(const char* key, const std::string& value) {
    if (auto prefs = D::i<IPersistentPrefs>()) prefs->setString(key, value);
}
// Flags come through here too, as 1 or 0, which numberOf() can read back.
void write(const char* key, int value) { write(key, Text::toText(value)); }

// Without a manager, the pref or its user data the time is 0, older than any real change.
int64_t changedAt(const char* key) {
    auto manager = D::i<AbstractGEManager>();
    auto pref = manager ? manager->getModelManager()->getModel<PersistentPrefModel>(key) : nullptr;
    auto data = pref ? pref->userData() : nullptr;
    return data ? data->field(PersistentPrefUserData::dataFieldName)->lastModificationTime() : 0;
}

// Earlier versions know only the prefs that stand alone. One of them may still play on another device.
SkyPlace place() {
    SkyPlace noted = SkyPlace::read(textOf(SkyPlace::pref)),
             alone{numberOf(completedKey), numberOf(starKey), numberOf(levelKey), textOf(constellationKey)};
    int64_t since = changedAt(SkyPlace::pref);
    // The test is strict, so that lone prefs with the same time as the noted place, written along
    // with it, aren't news.
    bool isNews = std::ranges::any_of(std::array{completedKey, starKey, levelKey, constellationKey},
                                      [=](auto* key) { return changedAt(key) > since; });
    // Being later isn't enough: a device that lags behind may have written last, so the lone prefs
    // win only when they are further along too.
    return isNews && alone.isFurtherThan(noted) ? alone : noted;
}

// Both forms of the place are written, so that versions that read the lone prefs keep up, and in
// one list, so that callers can save them together.
UDModifications changesTo(const SkyPlace& place) {
    UDModifications changes;
    for (auto& [key, value] : {std::pair(SkyPlace::pref, place.text()),
                               {completedKey, Text::toText(place.completed)},
                               {starKey, Text::toText(place.star)},
                               {levelKey, Text::toText(place.level)},
                               {constellationKey, place.constellation}})
        changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
            key, PersistentPrefUserData::dataFieldName, value));
    return changes;
}

std::shared_ptr<LvlModel> levelOf(int number) {
    auto manager = D::i<AbstractGEManager>();
    if (!manager) return nullptr;
    for (auto& level : manager->getModelManager()->getModels<LvlModel>()) {
        auto episode = level->episode();
        bool isMain = episode && episode->season() && episode->season()->isMain();
        // Numbers in the settings count from 1 along the main season: 7 is the level whose
        // calcLvlNumber() is 6.
        if (isMain && level->calcLvlNumber() + 1 == number) return level;
    }
    return nullptr;
}

}

std::shared_ptr<ProductModel> DarkModeModel::productOf(const std::string& name) {
    auto manager = D::i<AbstractGEManager>();
    auto product = manager ? manager->getModelManager()->getModel<ProductModel>(name) : nullptr;
    return product ? product->asGift() : nullptr;
}

JSONNode DarkModeModel::settings() const {
    auto parameters = D::i<GameParameters>();
    // Once filled, settings_ is kept, so settings given to the constructor win over the game's
    // own. Until the parameters are loaded the result is null.
    if (settings_ == nullptr && parameters && parameters->isLoaded())
        settings_ = parameters->data().toJson(parameterName);
    return settings_;
}

bool DarkModeModel::isSettingsCorrect() const {
    auto all = settings();
    return all.containsKey("active_level") && all.containsKey("is_active") &&
           JSONNode(all["constellations"]).isArray();
}

const std::vector<std::unique_ptr<Constellation>>& DarkModeModel::constellations() const {
    auto manager = D::i<AbstractGEManager>();
    // Until settings and levels are both there, the list stays empty and isn't marked as read, so
    // a later call tries again. Reading too early would drop constellations whose levels aren't
    // loaded yet.
    if (isRead_ || settings() == nullptr || !manager || !manager->getLevelManager()->isLoaded())
        return constellations_;
    isRead_ = true;
    // The second list goes behind the first, so its constellations don't shift the numbers that
    // the saved count of completed ones relies on.
    for (auto* list : {"constellations", "new_constellations"}) add(settings()[list]);
    return constellations_;
}

void DarkModeModel::add(const JSONNode& list) const {
    if (!list.isArray()) return;
    for (auto& entry : list.childs()) {
        if (int(constellations_.size()) == availableConstellationQuantity) return;
        try {
            auto next = read(entry);
            // The number is the place among those kept, not in the settings: if the second of
            // three entries is left out, the third gets 1.
            next->number = int(constellations_.size());
            if (!constellations_.empty()) {
                // These plain pointers stay valid because each constellation has its own
                // allocation and the list only grows.
                next->previous = constellations_.back().get();
                next->previous->next = next.get();
            }
            constellations_.push_back(std::move(next));
        } catch (const Error& error) {
            std::string id = entry.isObject() ? entry["id"].value() : "";
            DebugConsole::log(parameterName, "The constellation " + id + " is left out: " + error.what(),
                              LogType::Warning);
        }
    }
}

std::unique_ptr<Constellation> DarkModeModel::read(const JSONNode& entry) const {
    auto one = std::make_unique<Constellation>();
    one->id = entry.isObject() ? entry["id"].value() : "";
    if (one->id.empty()) throw Error("it has no id");
    if (std::ranges::any_of(constellations_, [&](auto& other) { return other->id == one->id; }))
        throw Error("there is another one");
    // How many levels each star takes comes from the drawn constellation, not from the settings.
    auto drawn = std::ranges::find_if(known_, [&](auto& ref) { return Text::trim(ref.id) == one->id; });
    if (drawn == known_.end()) throw Error("this version can't draw it");
    one->stars = drawn->stars;
    one->levelNumbers = LevelNumbers::read(entry["levels"].value());
    // Stars that take 2, 1 and 1 levels need exactly 4 numbers, such as "3, 7, 12, 20".
    if (int(one->levelNumbers.size()) != levelsOf(*one, int(one->stars.size())) || one->stars.empty())
        throw Error("its stars take another number of levels");
    for (int number : one->levelNumbers)
        if (!levelOf(number)) throw Error("there is no level " + Text::toText(number));
    JSONNode rewards = entry["middle_rewards"];
    if (!rewards.isArray()) throw Error("it has no list of rewards");
    // Star numbers count from 1 here, while Light::star counts from 0.
    for (auto& reward : rewards.childs())
        one->middleRewards.push_back({reward["star_number"].asInt(), reward["product_name"].value()});
    one->finalReward = entry["final_reward"].value();
    return one;
}

// One that isn't known any more, and none, mean the first.
Constellation* DarkModeModel::find(const std::string& id) const {
    auto& all = constellations();
    if (all.empty()) return nullptr;
    // An empty id never matches, since read() refuses one, so find("") gives the first.
    auto found = std::ranges::find(all, id, [](auto& one) { return one->id; });
    return found == all.end() ? all.front().get() : found->get();
}

Constellation* DarkModeModel::currentConstellation() const { return find(place().constellation); }
Constellation* DarkModeModel::lastConstellation() const { return find(textOf(shownKey)); }
void DarkModeModel::setLastConstellation(const Constellation& constellation) {
    write(shownKey, constellation.id);
}

bool DarkModeModel::isCompleted(const Constellation& constellation) const {
    // Constellations are lit in order, so a count is enough: with 2 completed, those numbered 0
    // and 1 are done.
    return constellation.isSkipped || constellation.number < completedConstellationQuantity();
}

static bool isOpen(const Constellation& constellation) {
    // This is the level still to be won, hence the strict comparison: at 20 a constellation with
    // level 20 is closed, at 21 it opens.
    int next = Player::level();
    return std::ranges::all_of(constellation.levelNumbers, [=](int number) { return number < next; });
}

Constellation* DarkModeModel::nextOf(const Constellation& constellation) {
    return constellation.next && isOpen(*constellation.next) ? constellation.next : nullptr;
}

bool DarkModeModel::isReadyToActivate() const {
    if (!isSettingsCorrect() || !firstConstellation() || !isOpen(*firstConstellation())) return false;
    // Whoever has started keeps access when the settings switch the sky off or all is lit. A
    // newcomer must be above the start level: at 46 when active_level is 45.
    return isStarted() ||
           (isSettingsActive() && Player::level() > darkModeStartLevel() && !isReadyToFinish());
}

bool DarkModeModel::isReadyToFinish() const {
    auto* current = currentConstellation();
    // This can turn false again: as soon as the levels of the next constellation are won, there is
    // more to light.
    return current && isCompleted(*current) && !nextOf(*current);
}

bool DarkModeModel::canBeStopped() const {
    if (isSettingsActive() && Player::level() >= darkModeStartLevel()) return false;
    if (!isStarted()) return false;
    auto* current = currentConstellation();
    // With the offer withdrawn, only a partly lit constellation still holds the player; a complete
    // or untouched one doesn't.
    return !current || isCompleted(*current) || (currentStar() == 0 && currentLvl() == 0);
}

// Only the exact text "True" counts, so a missing pref means not started.
bool DarkModeModel::isStarted() const { return textOf(startedKey) == "True"; }
void DarkModeModel::setStarted(bool isStarted) { write(startedKey, isStarted ? "True" : "False"); }
int DarkModeModel::currentStar() const { return place().star; }
int DarkModeModel::currentLvl() const { return place().level; }
int DarkModeModel::completedLevelQuantity() const { return numberOf(wonKey); }
void DarkModeModel::setCompletedLevelQuantity(int levels) { write(wonKey, levels); }
int DarkModeModel::completedConstellationQuantity() const { return place().completed; }
void DarkModeModel::setShowClosePopup(bool isShown) { write(closeKey, isShown); }
bool DarkModeModel::isShowPlayButtonArrow() const { return numberOf(arrowKey) > 0; }
void DarkModeModel::setShowPlayButtonArrow(bool isShown) { write(arrowKey, isShown); }

// With stars that take 2, 1 and 1 levels, the first two take 3. The clamp makes a star number
// beyond the last count as all of them.
int DarkModeModel::levelsOf(const Constellation& constellation, int stars) {
    auto& all = constellation.stars;
    return std::accumulate(all.begin(), all.begin() + std::clamp(stars, 0, int(all.size())), 0);
}

int DarkModeModel::levelsDone() const {
    auto* current = currentConstellation();
    if (!current) return 0;
    // A completed constellation is saved with star and level 0, so without this case it would look
    // untouched.
    if (isCompleted(*current)) return int(current->levelNumbers.size());
    return std::min(levelsOf(*current, currentStar()) + currentLvl(), int(current->levelNumbers.size()));
}

int DarkModeModel::settingsRemainingLvlQuantity() const {
    auto* first = currentConstellation();
    if (!first) return 0;
    // Starts below zero by what is done or waits, then adds each constellation within reach: with
    // 1 done, 2 waiting and constellations of 4 and 6 levels, 7 are left.
    int left = -levelsDone() - completedLevelQuantity();
    for (auto* one = first; one; one = nextOf(*one)) left += int(one->levelNumbers.size());
    return std::max(0, left);
}

std::shared_ptr<LvlModel> DarkModeModel::nextLevel() const {
    auto* current = currentConstellation();
    // Levels that wait are won already and are passed over: with levels 3, 7, 12 and 20, one done
    // and one waiting, index 2 gives level 12. Once those waiting fill the constellation the
    // result is null, even if another follows.
    size_t next = size_t(levelsDone() + completedLevelQuantity());
    return current && next < current->levelNumbers.size() ? levelOf(current->levelNumbers[next]) : nullptr;
}

std::optional<DarkModeModel::Light> DarkModeModel::nextLight() const {
    auto* current = currentConstellation();
    if (!current || isCompleted(*current)) return {};
    int last = int(current->stars.size()) - 1;
    Light light;
    // Saved progress may exceed what the stars take now, so star and level are both held within
    // range.
    light.star = std::min(currentStar(), last);
    int needed = current->stars[size_t(light.star)];
    // If star 0 takes 2 levels, saved level 0 gives 1 and leaves it unlit; saved level 1 gives 2
    // and lights it.
    light.level = std::min(currentLvl() + 1, needed);
    light.isStarLit = light.level == needed;
    light.isAllLit = light.isStarLit && light.star == last;
    // The last star pays the final reward alone; a middle reward set on it isn't looked up.
    if (light.isAllLit) {
        light.reward = productOf(current->finalReward);
    } else if (light.isStarLit) {
        auto reward =
            std::ranges::find(current->middleRewards, light.star + 1, &Constellation::Reward::starNumber);
        if (reward != current->middleRewards.end()) light.reward = productOf(reward->productName);
    }
    return light;
}

// The light must come from nextLight() for the present place, which also ensures that there is a
// current constellation.
bool DarkModeModel::light(const Light& light, bool isWon) {
    auto* current = currentConstellation();
    // For star 0 that takes 2 levels, level 1 saves star 0 with level 1, and level 2 saves star 1
    // with level 0.
    SkyPlace after{completedConstellationQuantity(), light.star + light.isStarLit,
                   light.isStarLit ? 0 : light.level, current->id};
    if (light.isAllLit) {
        auto* next = nextOf(*current);
        // With no open constellation behind it the place stays here, and the raised count alone
        // marks it as complete; prepare() moves on later.
        after = {std::max(after.completed, current->number + 1), 0, 0, next ? next->id : current->id};
    }
    UDModifications changes = changesTo(after);
    // The waiting count falls in the same list, so a win can't be saved as light and still wait.
    if (isWon)
        changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
            wonKey, PersistentPrefUserData::dataFieldName,
            Text::toText(std::max(0, completedLevelQuantity() - 1))));
    // The id depends only on the step, "dm.boot.2" for the second star and "dm.boot" for the
    // whole, so the same reward has the same id on each device.
    std::string id = "dm." + current->id + (light.isAllLit ? "" : "." + Text::toText(light.star + 1));
    auto cashier = D::i<ImmortalInAppProductController>();
    // The progress travels with the purchase, so neither is saved without the other. If nothing is
    // purchased, it has to be applied by itself below.
    if (light.reward && cashier &&
        cashier->tryPurchaseProduct(light.reward, {.id = id, .mark = id, .together = changes}))
        return true;
    PlayerWallet::apply(changes); // another device was given it, or there is nothing to give
    return false;
}

void DarkModeModel::prepare() {
    auto* current = currentConstellation();
    if (!current) return;
    if (isCompleted(*current)) {
        if (auto* next = nextOf(*current))
            PlayerWallet::apply(changesTo({completedConstellationQuantity(), 0, 0, next->id}));
        return;
    }
    int last = int(current->stars.size()) - 1, star = std::min(currentStar(), last);
    int needed = current->stars[size_t(star)];
    // The usual case: the star exists and still lacks levels.
    if (star == currentStar() && currentLvl() < needed) return;
    // Steps back to one level short and lets one more win wait, so that the next light() lights
    // the star and pays for it. If a star that took 3 levels now takes 2 and 2 are saved, 1 is
    // saved instead.
    PlayerWallet::apply(changesTo({completedConstellationQuantity(), star, needed - 1, current->id}));
    setCompletedLevelQuantity(completedLevelQuantity() + 1);
}

void DarkModeModel::debugSet(const std::string& constellation, int levels, int won) {
    auto* one = find(constellation);
    if (!one) return;
    // Counts the stars that are filled whole: if they take 2, 1 and 1 levels, 3 levels give star 2
    // with none over, and 1 level gives star 0 with one over.
    int star = 0;
    while (star < int(one->stars.size()) && levelsOf(*one, star + 1) <= levels) ++star;
    bool isWhole = star == int(one->stars.size());
    PlayerWallet::apply(changesTo(
        {one->number + isWhole, isWhole ? 0 : star, isWhole ? 0 : levels - levelsOf(*one, star), one->id}));
    setCompletedLevelQuantity(won);
}

bool DarkModeModel::skipCurrentConstellation() {
    auto* current = currentConstellation();
    if (!current) return false;
    // The mark lives in this object only and makes isCompleted() true at once, whatever count is
    // saved.
    current->isSkipped = true;
    auto* next = nextOf(*current);
    PlayerWallet::apply(changesTo(
        {completedConstellationQuantity() + (next != nullptr), 0, 0, next ? next->id : current->id}));
    return next != nullptr;
}

}
