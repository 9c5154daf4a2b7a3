// The player's ranks. Won levels bring experience; at each threshold of the parameter "exp" a rank is reached, and taken for a
// reward, one after the other.
//
//   if (D::i<ExperienceController>()->isLvlUpAvailable()) …
#pragma once

#include "core/ports/IStartService.h"
#include "data/parameters/GameParameters.h"
#include "data/products/ProductModel.h"
#include "data/resources/ResourceUserData.h"
#include "goods/claims/Claims.h"

namespace game {

class ExperienceController : public std::enable_shared_from_this<ExperienceController>, public IStartService {
public:
    static constexpr const char *parameterName = "exp", *rankKey = "expLvl",
                                *defaultProductName = "reward_exp_default";

    struct ExperienceData {
        int expLevel = 0;            // from the rank before
        int expAccumulatedLevel = 0; // from the beginning
        std::string productName;
    };

    Event<int> onCurrentLvlChanged; // with the new one
    Event<int> onResourceChanged;   // with the amount before

    void make() override;
    void onNewProgress() override;

    bool isInitialized() const { return isInitialized_; } // there are ranks
    bool enabled() const { return isEnabled_; }
    const std::vector<ExperienceData>& data() const { return data_; }

    int globalCount() const { return resource_ ? resource_->balance() : 0; }
    int localCount() const;                                        // since the rank that was taken last
    int currentLvl() const;                                        // the ranks that were taken
    int nextAvailableLevel() const { return nextAvailableLevel_; } // those that were reached
    bool isLvlUpAvailable() const { return currentLvl() < nextAvailableLevel_; }
    int nearestProgress() const; // what the next rank to be taken needs
    int nearestAccumulatedProgress() const;
    int showPopupFrom() const { return showPopupFrom_; } // the player's level

    int calcTotalExperience(int amount) const { return baseCount_ + amount * multiplier_; }
    void addExperience(int amount);
    void giveRewards(); // of the next rank: shown, and taken with the end of the popup

    std::shared_ptr<ProductModel> getProduct(const std::string& name) const; // there is always one

    static void describe(Describe<ExperienceController>&);

private:
    bool updateParameters();
    int calculateNextLevel() const;
    void onResourceValueChanged(int64_t before, int64_t now);
    Claim claim() const;
    const ExperienceData* nearest() const;
    static std::shared_ptr<ProductModel> getErrorProduct();

    std::shared_ptr<ResourceUserData> resource_;
    std::vector<ExperienceData> data_;
    std::string lastParameters_;
    int multiplier_ = 1, baseCount_ = 1, showPopupFrom_ = 1, nextAvailableLevel_ = 0;
    bool isInitialized_ = false, isEnabled_ = false, isGiving_ = false;
};

}
