// The catalogue with all boards, from an editor's server, for programs that have no frames: the caller waits for it. Without a
// server, an answer in time or a whole one there is no data.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"
#include "tools/editor/server/ServerApiSettings.h"

namespace game::editor {

class NotRunTimeServerStorageDriver : public AbstractModelProviderStorageDriver {
public:
    explicit NotRunTimeServerStorageDriver(std::optional<ServerApiSettings> serverApiSettings,
                                           double patience = 10)
        : serverApiSettings_(std::move(serverApiSettings)), patience_(patience) {}

    const std::optional<ServerApiSettings>& serverApiSettings() const { return serverApiSettings_; }

    void beginLoadData(const ModelFilters&, Action<Value> answer) override { answer(ask("/models?full=1")); }

protected:
    Value ask(const std::string& path) const; // all but login and password

private:
    const std::optional<ServerApiSettings> serverApiSettings_;
    const double patience_; // seconds
};

}
