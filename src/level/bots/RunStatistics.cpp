/*
 * Reduces the recorded passes of a level to counts and means. Each figure is worked out anew from
 * passStatistics on every call, so nothing has to be refreshed when a pass is added. The lookups
 * by goal index winConditionTargets and winConditionDenominators with at(), which throws on a bad
 * index.
 */
#include "level/bots/RunStatistics.h"

#include "models/elements/CellModel.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

bool isLost(const PassStatistics& pass) { return !pass.isWin && !pass.isError; }

// Two decimals: 7.128 becomes 712.8, then 713, then 7.13.
double rounded(double value) { return std::nearbyint(value * 100) / 100; }

// Of the passes for which `counts` holds; 0 without any.
template<class Counts, class Value>
double mean(const std::vector<PassStatistics>& passes, Counts counts, Value value) {
    double sum = 0;
    int count = 0;
    for (auto& pass : passes)
        if (std::invoke(counts, pass)) ++count, sum += std::invoke(value, pass);
    return count ? rounded(sum / count) : 0;
}

}

int RunStatistics::winPasses() const {
    return int(std::ranges::count_if(passStatistics, &PassStatistics::isWin));
}
int RunStatistics::losePasses() const { return int(std::ranges::count_if(passStatistics, isLost)); }
int RunStatistics::errorPasses() const {
    return int(std::ranges::count_if(passStatistics, &PassStatistics::isError));
}

std::vector<std::string> RunStatistics::errors() const {
    std::vector<std::string> all;
    for (auto& pass : passStatistics) std::ranges::copy(pass.errors, std::back_inserter(all));
    return all;
}

// When all are lost, each has used up its moves.
double RunStatistics::averageMovesOnWinPasses() const {
    // front() is there to read, since a lost pass means the list isn't empty.
    if (!winPasses() && losePasses()) return passStatistics.front().moves;
    return mean(passStatistics, &PassStatistics::isWin, &PassStatistics::moves);
}

double RunStatistics::averageScoresOnWinPasses() const {
    return mean(passStatistics, &PassStatistics::isWin, &PassStatistics::score);
}

double RunStatistics::averageScores() const {
    return mean(
        passStatistics, [](auto& pass) { return !pass.isError; }, &PassStatistics::score);
}

std::string RunStatistics::getWinConditionName(int i) const {
    auto& elements = InGameModelsCollection::instance();
    auto nameAmong = [&](const auto& models) {
        auto found = std::ranges::find_if(models, [&](auto& model) {
            return elements.simulated(*model).goal == winConditionTargets.at(size_t(i));
        });
        return found == models.end() ? "" : (*found)->view;
    };
    // Blocks are searched first; cells only when no block with that goal code has a view to give.
    std::string block = nameAmong(elements.getTypeModelCollection<BlockModel>());
    return block.empty() ? nameAmong(elements.getTypeModelCollection<CellModel>()) : block;
}

double RunStatistics::getAverageWinConditionProgressOnLosePasses(int i) const {
    int wanted = winConditionDenominators.at(size_t(i));
    // Nothing lost: a win means the whole amount was reached, and with neither the answer is 0.
    if (!losePasses()) return winPasses() ? wanted : 0;
    // Of 20 wanted, lost passes at 0.5 and 0.25 give 10 and 5, a mean of 7.5. Each lost pass needs
    // a progress for goal i, as [] doesn't check.
    return mean(passStatistics, isLost,
                [&](auto& pass) { return double(pass.winConditionProgresses[size_t(i)]) * wanted; });
}

}
