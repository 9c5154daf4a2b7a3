// Makes one progress out of two: that of the player's account, and what this device had without one.
//
//   ProgressJoiner device(userDatas);     while the device's is here
//   …                                     now the account's is
//   apply(device.changes(userDatas));     both are one
//
// Of levels, quests and things the state counts that is further along, and each look stays. Of gold and boosts the larger
// amount does, since both have earned the same levels, or that of the device if its progress has come from the account's; what
// was bought for money adds up, each purchase once. Stars are those of the further progress, plus the levels and minus the quests
// that only the other one has.
#pragma once

#include "data/entities/GEUserData.h"
#include "data/sync/ProgressKnowledge.h"

namespace game {

class ResourceUserData;

class ProgressJoiner {
public:
    using UserDatas = std::vector<std::shared_ptr<GEUserData>>;

    ProgressJoiner(const UserDatas& device, bool hasComeFromAccounts);
    UDModifications changes(const UserDatas& account) const;
    bool hasWonLevels() const { return !device_.levelsWithStar.empty(); } // this device

private:
    struct Stored {
        int64_t number = 0;
        std::string text;
        int64_t time = 0;
    };
    using Experts = std::vector<std::shared_ptr<ProgressKnowledge>>;

    ProgressFacts facts() const;
    bool isDeviceFurther(const ProgressFacts& account) const;
    void addNumber(const GEUserData& account, const GEUDFieldNumeric& field, const Stored& device,
                   UDModifications& changes) const;
    void addText(const GEUserData& account, const GEUDFieldString& field, const Stored& device,
                 bool isDeviceFurther, UDModifications& changes) const;
    int amount(const ResourceUserData& account, const ProgressFacts& accounts, int device) const;
    int stars(const ProgressFacts& account, int accountsStars, int devicesStars) const;

    const Experts experts_;
    const ProgressFacts device_;
    const bool hasComeFromAccounts_;
    // By entity and name, those with a value.
    std::map<std::pair<const GEModel*, std::string>, Stored> fields_;
    std::map<const GEModel*, int> amounts_; // that the player had, by resource
};

}
