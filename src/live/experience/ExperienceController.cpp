/*
 * Measures the player's experience, a wallet resource, against thresholds from the game parameters
 * and rewards each rank. Two ranks are kept: nextAvailableLevel_ is the one that the experience
 * has reached, and currentLvl the stored one whose reward was taken. giveRewards closes the gap by
 * one rank at a time, with a claim that pays the product and stores the new rank together. make
 * comes first; without the resource or thresholds the controller stays uninitialized.
 */
#include "live/experience/ExperienceController.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefModel.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ExperienceController) { d.implements<IStartService>().creates<IStartService>(); }

void ExperienceController::make() {
    // Registered even if the start fails below, so whoever finds it has to ask isInitialized.
    ComponentProvider::registerComponent<ExperienceController>(shared_from_this());
    resource_ = PlayerWallet::of(Resources::expResourceName);
    isInitialized_ = resource_ && updateParameters();
    if (!isInitialized_) return;
    resource_->valueChangedEvent.add({this, &ExperienceController::onResourceValueChanged});
    D::i<GameParameters>()->onChanged.add({this, [this] { isInitialized_ = updateParameters(); }});
}

void ExperienceController::onNewProgress() {
    // Set to 0 before the calculation, which starts from the old value and only goes up. A popup
    // from the earlier progress mustn't block new rewards either.
    nextAvailableLevel_ = 0;
    isGiving_ = false;
    nextAvailableLevel_ = calculateNextLevel();
}

bool ExperienceController::updateParameters() {
    auto parameters = D::i<GameParameters>();
    if (!parameters || !parameters->data().hasKey(parameterName)) return false;
    auto settings = parameters->data()[parameterName];
    // The same settings are not read twice; the answer is again whether they gave ranks.
    if (settings.toString() == lastParameters_) return !data_.empty();
    lastParameters_ = settings.toString();
    multiplier_ = settings.getInt("multiplier", 1);
    baseCount_ = settings.getInt("temp", 1);
    showPopupFrom_ = settings.getInt("popupFrom", 1);
    isEnabled_ = settings.getBool("enabled", true);

    data_.clear();
    auto thresholds = settings["expToLvl"];
    int sum = 0;
    for (int i = 0; i < thresholds.count(); ++i) {
        int needed = thresholds[i].asInt();
        if (needed <= 0) { // nobody could say how far such a rank is
            DebugConsole::log("ExperienceController", "A rank without experience: there are none.",
                              LogType::Error);
            // One such entry drops the whole list, and the false returned below switches
            // experience off.
            data_.clear();
            break;
        }
        // The fields are filled in order, so the sum already contains this rank: 100 and 150 give
        // totals of 100 and 250, with products "reward_exp_0" and "reward_exp_1".
        data_.push_back({needed, sum += needed, "reward_exp_" + Text::toText(i)});
    }
    nextAvailableLevel_ = calculateNextLevel();
    return !data_.empty();
}

// Nobody loses a rank, whatever changes.
int ExperienceController::calculateNextLevel() const {
    // Starts from the rank reached before, so thresholds that are raised later don't take it away.
    int level = nextAvailableLevel_;
    while (level < int(data_.size()) && globalCount() >= data_[size_t(level)].expAccumulatedLevel) ++level;
    return level;
}

void ExperienceController::onResourceValueChanged(int64_t before, int64_t) {
    // Before the event, so that its listeners see the new rank.
    nextAvailableLevel_ = calculateNextLevel();
    onResourceChanged.raise(int(before));
}

int ExperienceController::currentLvl() const {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs ? std::max(0, prefs->getInt(rankKey, 0)) : 0;
}

int ExperienceController::localCount() const {
    size_t taken = size_t(currentLvl());
    bool isKnown = taken > 0 && taken <= data_.size();
    // Experience since the last rank taken: 180 in all, with rank 1 at 100, leaves 80. At rank 0,
    // or at one beyond the list, it is the whole count.
    return globalCount() - (isKnown ? data_[taken - 1].expAccumulatedLevel : 0);
}

auto ExperienceController::nearest() const -> const ExperienceData* {
    // The entry at index n belongs to rank n + 1, so the current rank is the index of the next
    // one; past the end it stays at the last. The pointer holds only until the parameters are read
    // anew.
    return data_.empty() ? nullptr : &data_[std::min(size_t(currentLvl()), data_.size() - 1)];
}

int ExperienceController::nearestProgress() const { return nearest() ? nearest()->expLevel : 0; }
int ExperienceController::nearestAccumulatedProgress() const {
    return nearest() ? nearest()->expAccumulatedLevel : 0;
}

void ExperienceController::addExperience(int amount) {
    if (amount <= 0 || !isInitialized_) return;
    PlayerWallet::add(Resources::expResourceName, amount);
    nextAvailableLevel_ = calculateNextLevel();
}

Claim ExperienceController::claim() const {
    // From rank 2 the mark is "rank.3", and 3 is what gets stored.
    std::string rank = Text::toText(currentLvl() + 1);
    return {.mark = "rank." + rank,
            .together = {UDModification::createStringUDModification<PersistentPrefModel>(
                rankKey, PersistentPrefUserData::dataFieldName, rank)}};
}

// One at a time. What can't be shown is paid all the same.
void ExperienceController::giveRewards() {
    auto popups = D::i<IPopupManager>();
    // The last check matters because nearest stays at the last rank, whose reward would otherwise
    // be given again.
    if (isGiving_ || !popups || !isLvlUpAvailable() || currentLvl() >= int(data_.size())) return;
    isGiving_ = true;
    auto product = getProduct(nearest()->productName);
    auto reward = claim();
    std::string rank = Localization::get("rank_" + Text::toText(currentLvl() + 1));
    // Runs whether the popup was closed or never came. The flag is cleared first, so that a
    // listener of the new rank can ask for the next reward at once.
    Action<> taken{this, [this] {
                       isGiving_ = false;
                       onCurrentLvlChanged.raise(currentLvl());
                   }};
    popups->openPopup("RewardPopup", {.opened =
                                          [=](const Ref<Popup>& popup) {
                                              // These callbacks run later, so they hold copies of
                                              // product, claim and rank.
                                              popup->objectiveInit({product, reward, rank});
                                          },
                                      .closed = [=](const Ref<Popup>&) { taken(); },
                                      .aborted = {this, [=] {
                                                      Claims::pay(*product, reward);
                                                      taken();
                                                  }}});
}

std::shared_ptr<ProductModel> ExperienceController::getProduct(const std::string& name) const {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    // The rank's own product, then the default one, then lives: the result is never null, and
    // giveRewards relies on that when it pays.
    for (auto& one : {name, std::string(defaultProductName)})
        if (auto product = models->getModel<ProductModel>(one)) return product;
    return getErrorProduct();
}

// As many lives as are missing.
std::shared_ptr<ProductModel> ExperienceController::getErrorProduct() {
    auto product = std::make_shared<ProductModel>(-1, defaultProductName);
    auto life = PlayerWallet::of(Resources::lifeResourceName);
    // Without a life resource the product stays empty, but the rank can still be claimed with it.
    if (life) product->setModifications(life->createModificationByValue(life->incrementalMaxValue(), true));
    return product;
}

}
