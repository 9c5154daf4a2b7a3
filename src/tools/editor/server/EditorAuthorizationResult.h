// Who edits, and on which servers that is allowed.
#pragma once

namespace game::editor {

struct EditorAuthorizationResult {
    std::string username = "Anonymous"; // nobody has logged in
    std::vector<std::string> allowedServers;
};

}
