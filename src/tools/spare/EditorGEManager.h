// The catalogue that somebody edits: that of an editor's server, or with the preset "local_storage" the player's copies of the
// databases, where only boards are saved. For tools that change seasons, episodes and many levels at once: the editor's screen
// works on one text and sends that (EditorDesk).
//
//   auto editor = node->add<EditorGEManager>();
//   editor->apiSettings = *ServerApiSettings::getServerApiSettingsByName("zq_debug");
//   editor->init();
//   editor->loadingEventHandler.add({this, &Screen::onLoaded});
//   editor->load();
//   …
//   editor->saveChangedModels({this, &Screen::onSaved});
#pragma once

#include "data/gem/BaseGEManager.h"
#include "tools/editor/server/BaseServerApi.h"
#include "tools/spare/GEModelsServerSaver.h"

namespace game::editor {

class EditorGEManager : public BaseGEManager {
public:
    ServerApiSettings apiSettings; // before init()
    EditorAuthorizationResult authorization;

    void init() override;
    std::shared_ptr<EditorBVGEModelManager> editedModels() const { return models_; }

    // Called once: why it has failed, or an empty text.
    using OnModelsSaved = Action<std::string>;
    void saveChangedModels(OnModelsSaved onModelsSaved);

    static void describe(Describe<EditorGEManager>&);

protected:
    void beginLoadGEUserDataManager() override;

private:
    std::shared_ptr<AbstractModelProvider> createLocalModelProvider();
    std::shared_ptr<AbstractModelProvider> createServerModelProvider();
    void saveBoards(const OnModelsSaved& onModelsSaved);

    std::shared_ptr<BaseServerApi> serverApi_; // null with "local_storage"
    GEModelsServerSaver::ModelStrategies modelStrategies_;
    std::shared_ptr<EditorBVGEModelManager> models_;
    std::shared_ptr<AbstractModelProvider> inGameModelProvider_;
    std::shared_ptr<GEModelsServerSaver> saver_; // the last one
};

}
