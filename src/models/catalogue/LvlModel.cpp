#include "models/catalogue/LvlModel.h"

#include "models/catalogue/LvlUserData.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(LvlModel) {
    using M = LvlModel;
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(GEModelAttribute, "level")
        .tag(ServerModelType, "Levels");
    d.field("Title", &M::Title, &M::SetTitle).tag(ModelField, "title");
    d.field("Stars", &M::Stars).tag(ModelField, "stars");
    d.field("Cooldown", &M::Cooldown).tag(ModelField, "cooldown");
    d.field("EpisodeId", &M::EpisodeId, &M::SetEpisodeId).tag(ModelField, "episode_id");
    d.field("PrevLvlId", &M::PrevLvlId, &M::SetPrevLvlId).tag(ModelField, "prev_level_id");
}

std::string LvlModel::Title() const {
    auto number = Text::parse<int>(title_);
    return number ? Text::toText(*number) : title_;
}

void LvlModel::SetTitle(std::string title) {
    if (title == title_) return;
    SetStatus(GEMStatus::Modified);
    title_ = std::move(title);
}

void LvlModel::SetInGame(std::shared_ptr<InGameModel> inGame) {
    if (inGame == inGame_) return;
    SetStatus(GEMStatus::Modified);
    inGame_ = std::move(inGame);
    if (!inGame_) return;
    inGame_->Id = Id;
    inGame_->Name = Name();
}

std::shared_ptr<LvlUserData> LvlModel::lvlUD() const {
    return std::dynamic_pointer_cast<LvlUserData>(UserData());
}

int LvlModel::calcLvlNumber() const {
    if (lvlNumber_ >= 0) return lvlNumber_;
    // Levels without a number, this one first. The 0 ends the walk if they follow each other in a circle.
    std::vector<const LvlModel*> levels{this};
    lvlNumber_ = 0;
    auto previous = PrevLvl();
    for (; previous && previous->lvlNumber_ < 0; previous = previous->PrevLvl()) {
        previous->lvlNumber_ = 0;
        levels.push_back(previous.get());
    }
    int number = previous ? previous->lvlNumber_ + 1 : 0;
    for (auto level = levels.rbegin(); level != levels.rend(); ++level) (*level)->lvlNumber_ = number++;
    return lvlNumber_;
}

bool LvlModel::IsFirstLevel() const {
    auto episode = Episode();
    auto season = episode ? episode->Season() : nullptr;
    return season && season->IsMain && !episode->PreviousEpisode() && !PrevLvl();
}

bool LvlModel::IsBonusLevel() const {
    if (!inGame_) return false;
    return std::ranges::any_of(inGame_->WinConditionModels, [this](auto& goal) {
        auto blocks = std::dynamic_pointer_cast<BlockWinConditionModel>(goal);
        return blocks && std::dynamic_pointer_cast<BonusCoinBlockModel>(
                             inGame_->GetBlockModelByID(blocks->TargetBlock));
    });
}

std::string LvlModel::BackgroundAssetName() const {
    auto episode = Episode();
    return episode ? episode->Name() : DefaultBgAssetName;
}

}
