#include "tools/runs/RunFolder.h"

#include "engine/base/Files.h"

namespace game {

bool RunFolder::isOf(const std::filesystem::path& folder, const std::string& command) {
    return Files::read(folder / fileName) == command;
}

void RunFolder::claim(const std::filesystem::path& folder, const std::string& command) {
    Files::replace(folder / fileName, command);
}

}
