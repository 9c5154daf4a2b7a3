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

void EditorDesk::send(int number, const std::string& text, const std::string& before,
                      Action<std::string> done) {
    auto added = newIds_.find(number);
    auto model = modelOf(number);
    if (added == newIds_.end() && !model) return done("the game has no level " + std::to_string(number));
    JSONClass sent;
    sent.add("text", text);
    sent.add("version", LevelFile::versionOf(before));
    auto answered = [done, text, number](const std::string&,
                                         const std::shared_ptr<editor::IServerError>& error) {
        // The answer may have got lost after all was done.
        bool isDone = !error || LevelFile(levels, number).opened() == text;
        done(isDone ? "" : error->msg());
    };
    server().saveLvl(sent.toString(), 0, 0, added != newIds_.end() ? added->second : model->id,
                     {this, answered});
}

void EditorDesk::save(Action<std::string> done) {
    if (std::exchange(isBusy_, true)) return;
    std::string text = draft_->text();
    auto saved = [this, done, text, number = file_->number](const std::string& problem) {
        isBusy_ = false;
        if (problem.empty() && file_->number == number) {
            file_->accept(text);
            file_->keep(draft_->text()); // somebody has drawn on
        }
        done(problem);
    };
    send(file_->number, text, file_->opened(), {this, saved});
}

void EditorDesk::moveTo(int number, Action<std::string> done) {
    int from = file_->number, step = number > from ? 1 : -1;
    if (draft_->text() != file_->opened()) return done("save it first");
    if (!has(number) || number == from) return done("there is no other level of this number");
    if (std::exchange(isBusy_, true)) return;
    std::vector<std::pair<int, std::string>> boards;
    for (int one = from; one != number; one += step)
        boards.emplace_back(one, LevelFile(levels, one + step).opened());
    boards.emplace_back(number, file_->opened());
    LevelFile(levels, number).keep(file_->opened());
    auto moved = [this, done, number](const std::string& problem) {
        isBusy_ = false;
        if (problem.empty()) {
            LevelFile target(levels, number);
            target.accept(target.opened());
            open(number);
        }
        done(problem);
    };
    handOn(std::move(boards), {this, moved});
}

void EditorDesk::handOn(std::vector<std::pair<int, std::string>> boards, Action<std::string> done) {
    if (boards.empty()) return done("");
    auto [number, text] = boards.front();
    boards.erase(boards.begin());
    auto next = [this, boards, done](const std::string& problem) {
        problem.empty() ? handOn(boards, done) : done(problem);
    };
    send(number, text, LevelFile(levels, number).opened(), {this, next});
}

int EditorDesk::lastLevel() const {
    int number = 1;
    while (has(number + 1)) ++number;
    return number;
}

void EditorDesk::addLevel(Action<std::string> done) {
    // Its answer may have got lost: the server knows it by its name.
    int added = adding_ ? adding_ : lastLevel() + 1;
    std::shared_ptr<LvlModel> model;
    for (int number = added - 1; number > 0 && !model; --number) model = modelOf(number);
    auto episode = model ? model->episode() : nullptr;
    if (!episode) return done("there is no episode for a new level");
    if (std::exchange(isBusy_, true)) return;
    adding_ = added;
    JSONClass sent;
    sent.add("name", std::to_string(added));
    sent.add("title", "New Level");
    auto answered = [this, done, added](const std::string& answer,
                                        const std::shared_ptr<editor::IServerError>& error) {
        isBusy_ = false;
        if (error) return done(error->msg());
        adding_ = 0;
        newIds_[added] = JSONNode::parse(answer)["id"].asInt();
        open(added);
        done("");
    };
    server().createLvl(sent.toString(), episode->seasonId(), episode->id, {this, answered});
}

}
