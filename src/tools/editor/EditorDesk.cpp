#include "tools/editor/EditorDesk.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "models/catalogue/LvlModel.h"
#include "tools/editor/server/BaseServerApi.h"

namespace game {

DESCRIBE(EditorDesk) { d.base<Scriptlet>(); }

namespace {

editor::BaseServerApi server() {
    using Settings = editor::ServerApiSettings;
    return editor::BaseServerApi(*Settings::getServerApiSettingsByName(Settings::debug));
}

std::shared_ptr<LvlModel> modelOf(int number) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    return models ? models->getModel<LvlModel>(std::to_string(number)) : nullptr;
}

}

Ref<EditorDesk> EditorDesk::instance() {
    if (auto desk = Scenes::find<EditorDesk>()) return desk;
    auto node = SceneNode::create("EditorDesk");
    node->keepAcrossScenes();
    return node->add<EditorDesk>();
}

void EditorDesk::onCreate() {
    auto program = std::filesystem::canonical("/proc/self/exe");
    try {
        server_.emplace(levels, Device::dataFolder(), program.replace_filename("content").string(),
                        "scripts/server.py", program.replace_filename("leveltext").string());
    } catch (const Error& error) {
        Log::warning(error.what());
    }
}

bool EditorDesk::open(int number) {
    bool isKnown = !seen_.insert(number).second;
    file_.emplace(levels, number);
    draft_.emplace(file_->opened());
    if (!file_->kept()) return true;
    if (isKnown) takeKept();
    return isKnown;
}

void EditorDesk::takeKept() { draft_.emplace(file_->takeKept()); }

void EditorDesk::openAnew() {
    file_->accept(file_->onDisk());
    draft_.emplace(file_->opened());
}

std::shared_ptr<LvlModel> EditorDesk::model() const {
    auto own = modelOf(file_->number);
    return own ? own : modelOf(firstLevel);
}

void EditorDesk::save(Action<std::string> done) {
    if (std::exchange(isBusy_, true)) return;
    std::string text = draft_->text();
    JSONClass sent;
    sent.add("text", text);
    sent.add("version", file_->version());
    auto added = newIds_.find(file_->number);
    int id = added != newIds_.end() ? added->second : model()->id;
    auto answered = [this, done, text, number = file_->number](
                        const std::string&, const std::shared_ptr<editor::IServerError>& error) {
        isBusy_ = false;
        if (file_->number != number) return done("");
        // The answer may have got lost after all was done.
        if (error && file_->onDisk() != text) return done(error->msg());
        file_->accept(text);
        if (draft_->text() != text) file_->keep(draft_->text());
        done("");
    };
    server().saveLvl(sent.toString(), 0, 0, id, {this, answered});
}

int EditorDesk::lastLevel() const {
    int number = 1;
    while (has(number + 1)) ++number;
    return number;
}

void EditorDesk::addLevel(Action<std::string> done) {
    int last = lastLevel();
    std::shared_ptr<LvlModel> model;
    for (int number = last; number > 0 && !model; --number) model = modelOf(number);
    auto episode = model ? model->episode() : nullptr;
    if (!episode) return done("there is no episode for a new level");
    if (std::exchange(isBusy_, true)) return;
    JSONClass sent;
    sent.add("name", std::to_string(last + 1));
    sent.add("title", "New Level");
    auto answered = [this, done, number = last + 1](const std::string& answer,
                                                    const std::shared_ptr<editor::IServerError>& error) {
        isBusy_ = false;
        if (error) return done(error->msg());
        newIds_[number] = JSONNode::parse(answer)["id"].asInt();
        open(number);
        done("");
    };
    server().createLvl(sent.toString(), episode->seasonId(), episode->id, {this, answered});
}

}
