#include "data/parameters/GameParameters.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/StepletRunner.h"
#include "data/json/FileModelProviderStorageDriver.h"
#include "data/parameters/GameParametersVersion.h"
#include "engine/base/Awaited.h"
#include "engine/libs/Web.h"

namespace game {

namespace {

// Nothing when it is no object, or a server's error.
JSONNode parse(const std::string& text) {
    try {
        JSONNode json = JSONNode::parse(text);
        if (json.isObject() && JSON::isWhole(text) && JSON::isNull(json, "error")) return json;
    } catch (const JSONError&) {
    }
    return {};
}

// The group's changes, or the name of the file that holds them.
JSONNode overridesOf(const JSONNode& document, const std::string& focusGroup) {
    bool isThere = document.containsKey("overrides") && !JSON::isNull(document["overrides"], focusGroup);
    return isThere ? JSONNode(document["overrides"][focusGroup]) : JSONNode();
}

// Such files have a folder of their own: their names come from outside and must not reach any other file.
FileUtils::Path overridesPath(const std::string& name) {
    if (name != std::filesystem::path(name).filename() || name == "..")
        throw Error("\"" + name + "\" is no plain file name");
    return FileUtils::getSandBoxPathToFile("parameters") / name;
}

// The player's copy; its text is the routine's value. One that can't be read gives way to the shipped one.
Steplet readCopy() {
    Awaited<std::string> text;
    auto file = std::make_shared<FileModelProviderStorageDriver>(
        GameParameters::filename, GameParametersVersion::instance()->version, false);
    file->beginLoadData({}, [text](const Value& data) { text(data ? data.as<std::string>() : ""); });
    co_yield text;
    if (parse(*text) == nullptr) {
        DebugConsole::log("The copy of the parameters is damaged", LogType::Error);
        text = {};
        FileUtils::copyFileToSandbox(
            {FileUtils::StorageType::sandbox, GameParameters::filename},
            [text](const std::optional<std::string>& shipped) { text(shipped.value_or("")); }, true);
        co_yield text;
    }
    co_yield *text;
}

// One without any value that the game has would take all of them away.
bool isAnyOf(const JSONNode& document, const GameParametersCollection& present) {
    return !present.count() || std::ranges::any_of(document.getKeys(), [&](const std::string& key) {
        return key != "overrides" && present.hasKey(key);
    });
}

// Asks until the server gives the file; its text is the routine's value. The log names each reason once.
Steplet download(std::string address, GameParametersCollection present = {}) {
    for (std::string known;;) {
        WebRequest request = Web::request("POST", address).send();
        co_yield request;
        JSONNode document = request.status() == 200 ? parse(request.text()) : nullptr;
        if (document != nullptr && isAnyOf(document, present)) {
            co_yield request.text();
            co_return;
        }
        std::string reason = request.errorText();
        if (reason.empty()) reason = "no parameters in \"" + request.text().substr(0, 200) + "\"";
        if (std::exchange(known, reason) != reason)
            DebugConsole::log("Unable to get " + address + ": " + reason, LogType::Warning);
        co_yield RealSeconds{GameParameters::retryInterval};
    }
}

// The routine's value tells whether it worked.
Steplet store(FileUtils::Path file, std::string text) {
    Awaited<std::error_code> error;
    FileWriter::write(file, std::move(text), error);
    co_yield error;
    if (*error) DebugConsole::log("Unable to copy downloaded parameters", LogType::Error);
    co_yield !*error;
}

}

DESCRIBE(GameParameters) { d.implements<IStartService>().creates<IStartService>(); }

void GameParameters::make() {
    ComponentProvider::registerComponent<GameParameters>(shared_from_this());
    restartLoading();
}

void GameParameters::restartLoading() {
    loading_.stop();
    loading_ = StepletRunner::immortalInstance()->runSteplet(load(weak_from_this(), updateFromServer_));
}

Steplet GameParameters::load(std::weak_ptr<GameParameters> parameters, bool updateFromServer) {
    auto profile = D::i<IUserProfileController>();
    while (profile && !profile->isInitialized()) co_yield nullptr;
    auto settings = CustomBuildSettings::instance();
    std::string focusGroup = profile ? profile->focusGroupId() : Text::toText(settings->defaultFocusGroupId);

    Steplet step = readCopy();
    co_yield step;
    parameters.lock()->deliver(step.current().as<std::string>(), focusGroup);

    std::string server = settings->assetServerUrl();
    if (!updateFromServer || server.empty()) co_return;
    step = download(server + "/" + filename, parameters.lock()->data());
    co_yield step;
    std::string document = step.current().as<std::string>();
    JSONNode overrides = overridesOf(parse(document), focusGroup);
    if (std::string name = overrides.value(); !name.empty()) {
        auto path = overridesPath(name);
        step = download(server + "/" + name);
        co_yield step;
        step = store(path, step.current().as<std::string>());
        co_yield step;
        if (!step.current().as<bool>()) co_return;
    }
    step = store(FileUtils::getSandBoxPathToFile(filename), document);
    co_yield step;
    if (!step.current().as<bool>()) co_return;
    auto mayChange = [] {
        auto allowance = D::i<IServerSyncAllowanceContainer>();
        return !allowance || allowance->isParametersUpdateAllowed();
    };
    while (!mayChange()) co_yield nullptr;
    parameters.lock()->deliver(document, focusGroup);
}

void GameParameters::deliver(const std::string& document, const std::string& focusGroup) {
    JSONNode json = parse(document);
    if (json == nullptr) DebugConsole::log("Failed to read from " + std::string(filename), LogType::Error);
    try {
        JSONNode overrides = overridesOf(json, focusGroup);
        if (std::string name = overrides.value(); !name.empty())
            overrides = parse(FileWriter::read(overridesPath(name)).value_or(""));
        for (auto& [key, value] : overrides.members()) json[key] = value;
    } catch (const Error& e) {
        DebugConsole::log(e);
    }
    data_ = GameParametersCollection(json);
    isLoaded_ = true;
    onChanged.raise();
}

void GameParameters::change(const std::string& key, const JSONNode& value) {
    JSONNode json = data_.toJson();
    json[key] = value;
    data_ = GameParametersCollection(json);
    onChanged.raise();
}

}
