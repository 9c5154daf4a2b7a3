// The server through which the editor writes levels, for as long as it lives: scripts/server.py --editor. Its password and key
// are new ones each time, and no command line, log or file has them. It is the preset "zq_debug".
#pragma once

#include "tools/runs/LocalServer.h"

#include <filesystem>

namespace game::editor {

class EditorServer {
public:
    // `levels` is the one folder that it writes, content/levels or that of a live event. In `data` it looks for a fault.txt, and
    // `content` is what the packer has made. Throws an Error when there can be none.
    EditorServer(const std::filesystem::path& levels, const std::filesystem::path& data,
                 const std::string& content, const std::string& script = "scripts/server.py",
                 const std::string& leveltext = "build/leveltext");
    ~EditorServer();

    bool hasEnded() { return program_.hasEnded(); } // says so once

private:
    struct Secrets {
        std::string password, key;
        Secrets();
        std::string toInput() const;
    };
    const Secrets secrets_;
    LocalServer program_;
};

}
