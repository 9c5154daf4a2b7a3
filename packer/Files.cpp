/*
 * Scans a folder tree once, when constructed, and answers listings and stamps from that sorted
 * snapshot, while contents are read from disk at each call.
 */
#include "packer/Files.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

#include <filesystem>

namespace packer {

namespace fs = std::filesystem;

Files::Files(std::string root) : root_(std::move(root)) {
    if (!fs::is_directory(root_)) throw engine::Error("there is no folder " + root_);
    for (auto& entry : fs::recursive_directory_iterator(root_)) {
        std::string name = fs::relative(entry.path(), root_).generic_string();
        if (!entry.is_regular_file() || entry.path().filename().string().starts_with('.')) continue;
        auto time = entry.last_write_time().time_since_epoch().count();
        // The lowest bit is set so that no file gets 0, which stamp() gives for a missing one.
        stamps_[name] = (uint64_t(time) * 31 + entry.file_size()) | 1;
    }
}

std::vector<std::string> Files::list(const std::string& folder) const {
    std::vector<std::string> names;
    // Names with the same beginning are neighbours in the sorted map, so the walk ends at the
    // first that differs.
    for (auto i = stamps_.lower_bound(folder); i != stamps_.end() && i->first.starts_with(folder); ++i)
        if (i->first.find('/', folder.size()) == std::string::npos)
            names.push_back(i->first.substr(folder.size()));
    return names;
}

uint64_t Files::stamp(const std::string& name) const {
    if (name.ends_with('/')) return std::hash<std::string>()(engine::Text::join(list(name), "/"));
    auto found = stamps_.find(name);
    return found == stamps_.end() ? 0 : found->second;
}

engine::Bytes Files::read(const std::string& name) const {
    std::ifstream in(pathOf(name), std::ios::binary);
    engine::Bytes bytes{std::istreambuf_iterator<char>(in), {}};
    // Buffer iterators leave the stream's state alone, so an empty file passes and a failed
    // opening throws.
    if (!in) throw engine::Error("can't be read");
    return bytes;
}

std::string Files::readText(const std::string& name) const {
    engine::Bytes bytes = read(name);
    return {bytes.begin(), bytes.end()};
}

}
