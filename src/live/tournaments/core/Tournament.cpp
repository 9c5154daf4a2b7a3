#include "live/tournaments/core/Tournament.h"

#include "core/json/JSONNumbers.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {

std::shared_ptr<ProductModel> AwardSettings::productNamed(const std::string& name) {
    auto manager = D::i<AbstractGEManager>();
    return manager && !name.empty() ? manager->getModelManager()->getModel<ProductModel>(name) : nullptr;
}

std::optional<AwardSettings> AwardSettings::read(const JSONNode& award) {
    auto step = award.isObject() ? JSONNumbers::parse<int>(award["step"]) : std::nullopt;
    if (!step) {
        Log::warning("a tournament's award without a number is left out: " + award.toString());
        return {};
    }
    std::string name = award["award"].value();
    return AwardSettings{.stage = award["stage"].asInt(),
                         .scores = award["scores"].asInt(),
                         .step = *step,
                         .awardString = name,
                         .awardProduct = productNamed(name)};
}

std::vector<AwardSettings> AwardSettings::readAll(const JSONNode& awards) {
    std::vector<AwardSettings> all;
    for (auto& award : awards.childs())
        if (auto one = read(award)) all.push_back(*one);
    std::ranges::sort(all, {}, [](auto& one) { return std::pair(one.stage, one.step); });
    return all;
}

void Tournament::updateStagesAwards(const JSONNode& award) {
    settings_.clear();
    if (auto one = AwardSettings::read(award)) settings_.push_back(*one);
}

void Tournament::updateTotalAwards(const JSONNode& awards) {
    place1_ = awards["place1"].value();
    place2_ = awards["place2"].value();
    place3_ = awards["place3"].value();
    place10_ = awards["place10"].value();
    other_ = awards["other"].value();
    battlePassAward_ = awards["battle_pass_award"].asObject();
}

int Tournament::getTargetScores(int step) const {
    auto found = std::ranges::find(settings_, step, &AwardSettings::step);
    return found == settings_.end() ? 0 : found->scores;
}

bool Tournament::targetCompleted(int step, int scores) const {
    return std::ranges::any_of(settings_,
                               [=](auto& one) { return one.step == step && scores >= one.scores; });
}

std::shared_ptr<ProductModel> Tournament::getQualifyAwardProduct() const {
    return settings_.empty() ? nullptr : settings_[0].awardProduct;
}

const std::string& Tournament::totalAward(int place) const {
    return place == 1   ? place1_
           : place == 2 ? place2_
           : place == 3 ? place3_
           : place > 10 ? other_
                        : place10_;
}

std::shared_ptr<ProductModel> Tournament::getTotalAwardProduct(int place) const {
    return AwardSettings::productNamed(totalAward(place));
}

bool Tournament::isKnown(const std::string& award) {
    if (award.empty() || AwardSettings::productNamed(award)) return true;
    Log::error("there is no product " + award + ", which a tournament pays: it waits");
    return false;
}

bool Tournament::isQualifyAwardKnown() const {
    return settings_.empty() || isKnown(settings_[0].awardString);
}

int Tournament::getBattlePassAward(int place) const {
    if (!battlePassAward_.isObject()) return 0;
    std::string own = std::to_string(place);
    return battlePassAward_[battlePassAward_.containsKey(own) ? own : place > 10 ? "other" : "10"].asInt();
}

}
