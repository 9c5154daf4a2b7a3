/*
 * Walks the tree of the game's parameters and reports rewards that are missing, have no positive
 * amount or bear a name that no list knows. checkFreeRewards reads the parameters and hands them
 * to a checker that lives for this one call. Its three parts look at bonuses, gifts and
 * experience, each skipped when its entry is absent. Reporting doesn't end the walk, so one run
 * tells of many faults.
 */
#include "packer/FreeRewards.h"

#include "engine/base/Text.h"
#include "packer/Parameters.h"

namespace packer {

namespace {

using engine::Text;

class FreeRewards {
public:
    FreeRewards(const KnownNames& names, Problems& problems) : names_(names), problems_(problems) {}

    void check(const Source& parameters) const {
        if (auto* bonuses = parameters.find("bonuses")) checkBonuses(*bonuses);
        if (auto* gifts = parameters.find("gifts"))
            for (auto& product : gifts->listOf("rewards")) checkName("products", product.word, product);
        if (auto* ranks = parameters.find("exp")) checkRanks(*ranks);
    }

private:
    void checkName(const std::string& list, const std::string& name, const Source& source) const {
        names_.check(list, name, source.place, problems_);
    }

    // "gold=30, life=infinite_until:900"
    void checkReward(const Source& reward) const {
        if (reward.word.empty()) problems_.error(reward.place, "a reward is missing");
        for (auto& part : Text::split(reward.word, ",")) {
            auto words = Text::split(part, "=");
            // Without exactly one "=" the amount stays empty, which reads as 0 below and is
            // reported. "gold=30" gives 30; "life=infinite_until:900" loses its prefix and gives
            // 900.
            std::string amount = words.size() == 2 ? std::string(Text::trim(words[1])) : "";
            constexpr std::string_view endless = "infinite_until:";
            if (amount.starts_with(endless)) amount = amount.substr(endless.size());
            if (Text::parse<int>(amount).value_or(0) <= 0)
                problems_.error(reward.place, "this is no reward: " + part);
            else
                checkName("resources", std::string(Text::trim(words[0])), reward);
        }
    }

    void checkBonuses(const Source& bonuses) const {
        for (auto& model : bonuses.listOf("bonusModels")) {
            std::string type = model.wordOf("type");
            auto* parameters = model.find("parameters");
            // The `continue` below also keeps a missing `parameters` from being followed.
            if (!parameters || (type != "DailyBonus" && type != "RandomDailyBonus")) {
                problems_.error(model.place, "there is no such bonus: " + type);
                continue;
            }
            auto& groups = parameters->listOf("rewardGroups");
            for (auto& group : groups) {
                auto& rewards = group.listOf("rewards");
                if (type == "DailyBonus") {
                    // The first group sets the length for the others: with rows of 7, 7 and 6 days
                    // the third is reported. An empty first row sets 0 and is reported for being
                    // empty.
                    checkDays(rewards, group, groups.front().listOf("rewards").size());
                    continue;
                }
                if (rewards.empty()) problems_.error(group.place, "a group has no rewards");
                for (auto& reward : rewards) {
                    auto& goods = reward.listOf("reward");
                    // goods[0] may be read only once the list is known to have an entry.
                    goods.empty() ? problems_.error(reward.place, "a reward is missing")
                                  : checkReward(goods[0]);
                    if (!reward.find("weight")) problems_.error(reward.place, "a reward has no weight");
                }
            }
        }
    }
    void checkDays(const std::vector<Source>& days, const Source& group, size_t count) const {
        if (days.empty() || days.size() != count)
            problems_.error(group.place, Text::format("this row has {0} days, the first one {1}",
                                                      int(days.size()), int(count)));
        for (auto& day : days) {
            if (day.list.empty()) problems_.error(day.place, "a day has no reward");
            for (auto& reward : day.list) checkReward(reward);
        }
    }

    void checkRanks(const Source& ranks) const {
        auto& thresholds = ranks.listOf("expToLvl");
        for (size_t i = 0; i < thresholds.size(); ++i) {
            if (Text::parse<int>(thresholds[i].word).value_or(0) <= 0)
                problems_.error(thresholds[i].place, "a rank needs experience, not " + thresholds[i].word);
            // Ranks count from 0, so the first threshold needs the product reward_exp_0.
            checkName("products", Text::format("reward_exp_{0}", int(i)), thresholds[i]);
        }
    }

    const KnownNames& names_;
    Problems& problems_;
};

}

void checkFreeRewards(const Files& files, const KnownNames& names, Problems& problems) {
    // What reading itself complains of ends here with `told`; the caller gets just what the check
    // finds.
    Problems told; // with the live events
    FreeRewards(names, problems).check(Parameters::read(files, told));
}

}
