// The calls of an editor server. After 10 s without an answer a call has failed. Passwords go to this machine or by https.
#pragma once

#include "tools/editor/server/EditorAuthorizationResult.h"
#include "tools/editor/server/IIngameModelProviderServerApi.h"
#include "tools/editor/server/IServerAPI.h"
#include "tools/editor/server/ServerApiSettings.h"

namespace game::editor {

// Serves the catalogue and the boards through one object, so that the same settings and the same
// user stand behind both interfaces. A call that has been sent doesn't need this object any more;
// only what its callback refers to has to live on.
class BaseServerApi : public IServerAPI, public IIngameModelProviderServerApi {
public:
    // callAdmin() sends the two headers; the path belongs to callRest() alone.
    static constexpr const char *headerApiKey = "M3EditorAPIKey", *headerApiUsername = "M3EditorUser",
                                *urlPath = "/editor-api";

    // Both are kept as they are now: an object built before EditorServer has filled the preset
    // won't learn of the new address and password.
    explicit BaseServerApi(ServerApiSettings settings, EditorAuthorizationResult authorizationResult = {})
        : settings_(std::move(settings)), authorization_(std::move(authorizationResult)) {}

    void loadAllModels(Answer cb) override;
    void createLvl(const Text& serializedLvl, int seasonId, int episodeId, Answer cb) override;
    // Only lvlId gets into the address, unlike in createLvl() and deleteLvl(), which use the ids
    // of the parents too.
    void saveLvl(const Text& serializedLvl, int seasonId, int episodeId, int lvlId, Answer cb) override;
    void deleteLvl(int seasonId, int episodeId, int lvlId, Answer cb) override;
    void createEpisode(const Text& serializedEpisode, int seasonId, Answer cb) override;
    void saveEpisode(const Text& serializedEpisode, int seasonId, int episodeId, Answer cb) override;
    void deleteEpisode(int seasonId, int episodeId, Answer cb) override;
    void createSeason(const Text& serializedSeason, Answer cb) override;
    void saveSeason(const Text& serializedSeason, int seasonId, Answer cb) override;
    void deleteSeason(int seasonId, Answer cb) override;
    // selectorId alone names what is saved.
    void saveSelector(const Text& serializedLvl, int seasonId, int episodeId, int lvlId, int selectorId,
                      Answer cb) override;
    void createInGameSelector(const Text& serializedSelector, int seasonId, int episodeId, int lvlId,
                              Answer cb) override;
    void deleteInGameSelector(int seasonId, int episodeId, int lvlId, int selectorId, Answer cb) override;
    void cloneModels(const Text& dstHost, const std::vector<std::string>& lvlNames, Answer cb) override;
    void loadLvl(int lvlId, ServerJSONResponse::Callback cb) override;
    void loadLvlBySelector(int inGameModelSelectorId, ServerJSONResponse::Callback cb) override;

    // The reference lasts as long as this object.
    const ServerApiSettings& settings() const { return settings_; }

    // Whether nobody on the way can read what is sent there.
    static bool isSafe(std::string_view address);

private:
    using Receiver = Action<NetworkResponse>;
    // `path` has all but the login and the password. Without data the form says the method alone.
    void callRest(const std::string& path, const char* method, const std::optional<std::string>& data,
                  Receiver receiver) const;
    // `route` may bring parameters of its own, as in `level/save&id=5`. It goes to newUrl, with
    // the key and the user's name as headers.
    void callAdmin(const std::string& route, const char* method, const std::optional<std::string>& data,
                   Receiver receiver) const;
    // `address` must end in `?` or `&`, since the login is put straight behind it.
    void send(const std::string& address, const NetworkRequest::Fields& headers, const char* method,
              const std::optional<std::string>& data, const Receiver& receiver) const;

    const ServerApiSettings settings_;
    // Its username is what callAdmin() sends.
    const EditorAuthorizationResult authorization_;
};

}
