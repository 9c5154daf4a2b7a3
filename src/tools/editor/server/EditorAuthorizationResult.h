#pragma once

namespace game::editor {

// Who edits, and on which servers that is allowed.
struct EditorAuthorizationResult {
    std::string username = "Anonymous"; // nobody has logged in
    std::vector<std::string> allowedServers;
};

}
