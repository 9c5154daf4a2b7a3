// What an editor server does with the catalogue. Models come and go as JSON texts, as docs/server.md says; each call is
// answered once.
#pragma once

#include "tools/editor/server/ServerResponce.h"

namespace game::editor {

// An answer brings a text and an error; the catalogue's storage driver takes the text only when no
// error is set. The methods return nothing, so a call that needs the outcome of another has to be
// started from that one's `cb`.
class IServerAPI {
public:
    using Answer = ServerResponce::Callback;
    using Text = std::string;

    virtual ~IServerAPI() = default;
    virtual void loadAllModels(Answer cb) = 0;
    // The ids name the season and episode that get the level; it has no id of its own to pass yet.
    virtual void createLvl(const Text& serializedLvl, int seasonId, int episodeId, Answer cb) = 0;
    virtual void saveLvl(const Text& serializedLvl, int seasonId, int episodeId, int lvlId, Answer cb) = 0;
    virtual void deleteLvl(int seasonId, int episodeId, int lvlId, Answer cb) = 0;
    virtual void createEpisode(const Text& serializedEpisode, int seasonId, Answer cb) = 0;
    virtual void saveEpisode(const Text& serializedEpisode, int seasonId, int episodeId, Answer cb) = 0;
    virtual void deleteEpisode(int seasonId, int episodeId, Answer cb) = 0;
    virtual void createSeason(const Text& serializedSeason, Answer cb) = 0;
    virtual void saveSeason(const Text& serializedSeason, int seasonId, Answer cb) = 0;
    virtual void deleteSeason(int seasonId, Answer cb) = 0;
    // An implementation may do with selectorId alone, as BaseServerApi does.
    virtual void saveSelector(const Text& serializedLvl, int seasonId, int episodeId, int lvlId,
                              int selectorId, Answer cb) = 0;
    virtual void createInGameSelector(const Text& serializedSelector, int seasonId, int episodeId, int lvlId,
                                      Answer cb) = 0;
    virtual void deleteInGameSelector(int seasonId, int episodeId, int lvlId, int selectorId, Answer cb) = 0;
    // Levels go by name here, not by id.
    virtual void cloneModels(const Text& dstHost, const std::vector<std::string>& lvlNames, Answer cb) = 0;
};

}
