// Loads the board of a level: the one that is meant for this player, or any other that can be had. Each call is
// answered once. Main thread only.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/providers/AbstractModelProvider.h"
#include "models/catalogue/InGameSelectorModel.h"

namespace game {

class InGameModelProvider : public std::enable_shared_from_this<InGameModelProvider> {
public:
    // The board, and the selector that it came from. Either may be null.
    using Callback = Action<std::shared_ptr<InGameModel>, std::shared_ptr<InGameSelectorModel>>;

    InGameModelProvider(std::shared_ptr<AbstractGEModelManager> modelManager,
                        std::shared_ptr<AbstractModelProvider> selectorModelProvider)
        : modelManager_(std::move(modelManager)), selectorModelProvider_(std::move(selectorModelProvider)) {}

    // A level without selectors keeps the board that it has.
    void loadInGame(const std::shared_ptr<LvlModel>& level, Callback callback);

    // The first of the level whose condition holds, or null. What is for players who have won it goes before all else.
    std::shared_ptr<InGameSelectorModel> findInGameModelSelectors(const LvlModel& level) const;
    static bool verifyInGameModelSelector(const InGameSelectorModel& selector, const LvlModel& level);

private:
    struct Request {
        std::shared_ptr<LvlModel> level;
        Callback callback;
        std::set<std::string> triedSelectors = {}; // their names
    };

    void load(Request request, const std::shared_ptr<InGameSelectorModel>& selector);
    void onLoaded(const Request& request, const std::shared_ptr<InGameSelectorModel>& selector,
                  const std::optional<ModelMap>& models);
    // Not tried yet, and not only for who has won the level: the story's way leads here, too.
    std::shared_ptr<InGameSelectorModel> findAnySelector(const Request& request) const;

    const std::shared_ptr<AbstractGEModelManager> modelManager_;
    const std::shared_ptr<AbstractModelProvider> selectorModelProvider_;
};

}
