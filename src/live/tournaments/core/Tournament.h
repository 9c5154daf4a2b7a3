// What one tournament pays: for getting in, for each chest, and for the places.
#pragma once

#include "core/json/JSONNode.h"
#include "data/products/ProductModel.h"

namespace game {

// A target and its reward.
struct AwardSettings {
    int stage = 0, scores = 0;
    int step = 0; // the first is 1
    std::string awardString;
    std::shared_ptr<ProductModel> awardProduct; // null when there is no such product

    // Nothing for one without a number, which the log names.
    static std::optional<AwardSettings> read(const JSONNode& award);
    // Those that can be read, by stage and step.
    static std::vector<AwardSettings> readAll(const JSONNode& awards);
    static std::shared_ptr<ProductModel> productNamed(const std::string& name);
};

class Tournament {
public:
    static constexpr int firstStep = 1; // getting in

    void updateStagesAwards(const JSONNode& award);
    void updateTotalAwards(const JSONNode& awards);
    void clear() { settings_.clear(); }

    int countOfSettings() const { return int(settings_.size()); }
    int getTargetScores(int step) const; // 0: there is none
    bool targetCompleted(int step, int scores) const;
    std::shared_ptr<ProductModel> getQualifyAwardProduct() const;
    std::shared_ptr<ProductModel> getTotalAwardProduct(int place) const; // or null
    // That of getting in, and those of the places, are products of this version of the game, or none. The log names another one.
    bool isQualifyAwardKnown() const;
    bool isTotalAwardKnown(int place) const { return isKnown(totalAward(place)); }
    int getBattlePassAward(int place) const;

private:
    static bool isKnown(const std::string& award);
    const std::string& totalAward(int place) const;

    std::vector<AwardSettings> settings_;
    std::string place1_, place2_, place3_, place10_, other_;
    JSONNode battlePassAward_;
};

}
