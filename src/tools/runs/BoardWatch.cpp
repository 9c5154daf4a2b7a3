/*
 * Counts by listening to the session's events, and samples the goals once per frame. A created
 * block only leaves its colour behind; the next generator event takes that colour and books it
 * beside the shares expected of that generator. Progress lies in two maps keyed by the course of
 * the level, which notes() turns into evenly spaced points. init has to come before notes(), as
 * reading needs the session.
 */
#include "tools/runs/BoardWatch.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"

namespace game {

DESCRIBE(BoardWatch) { d.base<Scriptlet>(); }

void BoardWatch::init(Ref<FMInGameCycleController> session) {
    session_ = std::move(session);
    session_->actionSequenceStarted.add({this, [this] { isPlayersMatch_ = true; }});
    session_->finishStepEvent.add({this, [this](UserIntervention) { isPlayersMatch_ = false; }});
    session_->onBeforeDestroyBlockChains.add({this, &BoardWatch::onMatch});
    session_->gridShuffled.add({this, [this] { ++notes_.mixes; }});
    S::di<BlockFactoryController>()->onCreateBlockEvent.add({this, &BoardWatch::onBlockCreated});
    // The shares are worked out once and copied into the handler, so rules that change later don't
    // show in what is expected.
    for (auto& position : session_->grid()->globalCellPositionList())
        if (auto& generator = position->generator)
            generator->blockGenerateEvent.add(
                {this, [this, shares = sharesOf(*generator)] { onBlockEntered(shares); }});
}

void BoardWatch::onMatch(const CellPositions&) {
    // Whatever bursts outside the span from actionSequenceStarted to finishStepEvent counts as a
    // cascade.
    if (!isPlayersMatch_ && session_->currentGameResult() == GameResult::unknown) ++notes_.cascades;
}

void BoardWatch::onBlockCreated(const Ref<Block>& block) {
    auto& model = *block->blockModel;
    // The position of the lowest set bit is the colour's index: a linkBit of 8 gives 3.
    if (model.isBasicColored()) colour_ = std::countr_zero(unsigned(model.linkBit));
}

void BoardWatch::onBlockEntered(const Shares& shares) {
    // Taking the colour resets it to -1, so one created block counts at most once, and an event
    // without a colored block before it is dropped.
    int colour = std::exchange(colour_, -1);
    if (colour < 0 || colour >= maxColours || session_->currentGameResult() != GameResult::unknown) return;
    ++notes_.newBlocks[size_t(colour)];
    for (size_t i = 0; i < shares.size(); ++i) notes_.expected[i] += shares[i];
}

// Adds up chances by colour over all layers, then divides by their sum: 30, 30 and 60 become 0.25,
// 0.25 and 0.5. A rule with several blocks adds its full chance for each. Without colored blocks
// the shares stay 0.
BoardWatch::Shares BoardWatch::sharesOf(const BlockGeneratorCell& generator) const {
    Shares shares{};
    float sum = 0;
    for (auto& [id, layer] : session_->collapseSolver()->generation().getBlockGenerationRules(generator))
        for (auto& rule : layer)
            for (int block : rule->blocks) {
                auto model = session_->grid()->blockBank().getModelById(block);
                if (!model || !model->isBasicColored()) continue;
                size_t colour = size_t(std::countr_zero(unsigned(model->linkBit)));
                if (colour < shares.size()) shares[colour] += rule->chance, sum += rule->chance;
            }
    for (float& share : shares)
        if (sum > 0) share /= sum;
    return shares;
}

// The scarcest resource decides: progress values of 0.8 and 0.3 give 0.7.
float BoardWatch::course() const {
    float left = 1;
    for (auto& resource : session_->currentInGameResources())
        left = std::min(left, resource->resourceProgress());
    return 1 - left;
}

void BoardWatch::onFrame() {
    if (!session_ || session_->currentGameResult() != GameResult::unknown) return;
    std::vector<float> progress;
    for (auto& goal : session_->currentWinConditions()) progress.push_back(goal->progress());
    float now = course();
    // try_emplace keeps the first sample of a course value, the assignment below keeps the last.
    // The move has to come second, since the first map needs its copy.
    early_.try_emplace(now, progress);
    late_[now] = std::move(progress);
}

BoardWatch::Notes BoardWatch::notes() const {
    Notes notes = notes_;
    read(early_, notes.early);
    read(late_, notes.late);
    return notes;
}

// Between two moves, a part of the way from one to the next. After the last one it stays as it is.
void BoardWatch::read(const Course& course, Notes::Progress& progress) const {
    auto& goals = session_->currentWinConditions();
    for (size_t goal = 0; goal < std::min<size_t>(goals.size(), maxGoals); ++goal)
        for (int i = 0; i < points; ++i) {
            float place = float(i) / (points - 1);
            float& value = progress[goal][size_t(i)];
            // Finds the first sample at or after the place. For place 0.5 between samples at 0.4
            // (progress 0.2) and 0.6 (progress 0.4) the share is 0.5 and the value 0.3. Before the
            // first sample its own value holds; past the last one, the goal's present progress
            // does.
            auto after = course.lower_bound(place);
            value = after == course.end() ? goals[goal]->progress() : after->second[goal];
            if (after == course.begin() || after == course.end()) continue;
            auto before = std::prev(after);
            float share = (place - before->first) / (after->first - before->first);
            value = before->second[goal] + (value - before->second[goal]) * share;
        }
}

}
