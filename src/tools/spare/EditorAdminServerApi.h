// Logs a user of the editor in.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Steplet.h"
#include "engine/libs/WebRequest.h"
#include "tools/editor/server/IServerError.h"

namespace game::editor {

class EditorAdminServerApi {
public:
    // Whether it has worked, and which servers the user may use: names of ServerApiSettings.
    using Callback = Action<bool, std::vector<std::string>>;

    explicit EditorAdminServerApi(const std::string& host)
        : url_(host + "/index.php?r=level_editor/auth/index") {}

    void getAllowedServerList(const std::string& login, const std::string& password, Callback callback) const;

    static Steplet waitForAnswer(WebRequest request, Callback callback);
    static void onServerListLoaded(const std::string& answer, const std::shared_ptr<IServerError>& error,
                                   const Callback& callback);

private:
    const std::string url_;
};

}
