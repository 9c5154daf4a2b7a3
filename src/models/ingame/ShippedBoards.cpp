/*
 * Fetches one board from the shipped database by its name and applies the load-time fixes. The
 * database is opened anew for each call, and an unknown name gives null. SeasonsMaker::addBoard
 * makes rows of the shape that is read here.
 */
#include "models/ingame/ShippedBoards.h"

#include "engine/libs/Database.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

std::shared_ptr<InGameModel> ShippedBoards::read(const std::filesystem::path& shippedFolder,
                                                 const std::string& name) {
    auto database = Database::open(shippedFolder / "adaptivity_lvls.sqlite");
    auto rows = database.query("select data from inGameModels where name = ?", name);
    if (rows.empty()) return nullptr;
    auto board = InGameModelJsonStrategy::read(JSONNode::parse(rows[0][0].to<std::string>()));
    // A board that couldn't be read is passed on as null, without the fixes.
    if (board) InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), *board);
    return board;
}

}
