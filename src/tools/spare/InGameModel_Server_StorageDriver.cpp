/*
 * Fetches one board: the filter kept under InGameModel leads to an owner, the owner's type picks
 * the server request, and the JSON goes to the caller's answer as a Value. A server error, or an
 * owner that is neither a selector nor a level, ends in an empty Value. The factory at the end
 * joins this driver to the strategy that turns the JSON into a model.
 */
#include "tools/spare/InGameModel_Server_StorageDriver.h"

#include "core/log/DebugConsole.h"
#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/providers/BaseModelProvider.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game::editor {

namespace {

class SentBoardStrategy : public BaseJsonModelProviderStrategy {
public:
    std::shared_ptr<BaseModel> parseJson(const JSONNode& json, const Type&, const Value&) const override {
        // A plain value is taken as text that itself holds JSON and is parsed first; any other
        // node goes to read as it is.
        auto board = InGameModelJsonStrategy::read(json.isData() ? JSONNode::parse(json.value()) : json);
        if (!board) throw Error("the editor's server has sent no board");
        return board;
    }
    JSONNode convertModelInJson(const BaseModel& model) const override {
        // The cast is unchecked, so this strategy may be registered for InGameModel only, as the
        // factory below does.
        return InGameModelJsonStrategy::write(static_cast<const InGameModel&>(model));
    }
};

}

std::shared_ptr<GEModel> InGameModel_Server_StorageDriver::ownerOf(const Value& filter) const {
    // A name is looked up among selectors only. When the manager is gone or was never given, lock
    // yields null and the load ends with an empty answer.
    if (auto* name = filter.peek<std::string>()) {
        auto models = models_.lock();
        return models ? models->getModel<InGameSelectorModel>(*name) : nullptr;
    }
    return filter.as<std::shared_ptr<GEModel>>();
}

void InGameModel_Server_StorageDriver::beginLoadData(const ModelFilters& wanted, Action<Value> answer) {
    auto filter = wanted.find(&Type::of<InGameModel>());
    auto owner = filter == wanted.end() ? nullptr : ownerOf(filter->second);
    ServerJSONResponse::Callback cb = [answer](const JSONNode& json,
                                               const std::shared_ptr<IServerError>& error) {
        if (error) DebugConsole::log(error->msg(), LogType::Warning);
        answer(error ? Value() : Value(json));
    };
    // A null owner fails both casts and so gets its empty answer at once, without a request.
    if (std::dynamic_pointer_cast<InGameSelectorModel>(owner))
        serverApi_->loadLvlBySelector(owner->id, cb);
    else if (std::dynamic_pointer_cast<LvlModel>(owner))
        serverApi_->loadLvl(owner->id, cb);
    else
        answer(Value());
}

std::shared_ptr<AbstractModelProvider> InGameModel_Server_StorageDriver::createServerSelectorModelProvider(
    std::shared_ptr<IIngameModelProviderServerApi> serverApi, std::weak_ptr<AbstractGEModelManager> models) {
    OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place> places;
    places[&Type::of<InGameModel>()] = {std::make_shared<SentBoardStrategy>(), "ingame_data", false};
    return std::make_shared<BaseModelProvider>(
        std::make_shared<InGameModel_Server_StorageDriver>(std::move(serverApi), std::move(models)),
        std::make_shared<JsonModelProviderStrategyWrapper>(places));
}

}
