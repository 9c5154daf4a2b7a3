#include "models/ingame/ShippedBoards.h"

#include "engine/libs/Database.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

std::shared_ptr<InGameModel> ShippedBoards::Read(const std::filesystem::path& shippedFolder, int level) {
    auto database = Database::open(shippedFolder / "adaptivity_lvls.sqlite");
    auto rows = database.query("select data from inGameModels where id = ?", level);
    if (rows.empty()) return nullptr;
    auto board = InGameModelJsonStrategy::Read(JSONNode::Parse(rows[0][0].to<std::string>()));
    if (board) InGameModelFixController::Fix(InGameModelFixController::LoadTimeFixes(), *board);
    return board;
}

}
