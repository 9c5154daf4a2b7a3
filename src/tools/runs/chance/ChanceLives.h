// Short lives of phones that a child gets hold of. Each begins with another player, date and event, and the game starts there up
// to three times. What is found is told with the life's number, with which `--chance 1 --seed` repeats it alone, and with the
// start in which it was found: that can be played with pictures.
#pragma once

#include "engine/base/Random.h"
#include "tools/runs/chance/ChanceVisit.h"
#include "tools/runs/chance/LivesByChance.h"

namespace game {

class ChanceLives : public LivesByChance {
public:
    ChanceLives(const RunArguments& arguments, int count) : LivesByChance(arguments, "chance", count) {}

private:
    std::string liveOne(uint64_t number, const std::filesystem::path& folder) const override;
    std::vector<std::string> optionsOf(uint64_t number, const std::filesystem::path& phone,
                                       Random& chance) const; // of all starts
    std::string planActs(uint64_t turn, Random& chance) const;
    static std::string planSurprises(Random& chance); // that come during the touches
    static std::map<int, double> planAway(const ChanceVisit::Plan& plan);
    std::string visit(const std::vector<std::string>& options, const ChanceVisit::Plan& plan) const;
};

}
