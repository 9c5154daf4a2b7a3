// The store's own delivery of large files, in packs. This stand-in has none: every pack fails.
#pragma once

#include <filesystem>

namespace engine {

class AssetPacksSdk {
public:
    enum class State { UnderWay, WaitsForConsent, Available, Failed };
    struct Place {
        std::filesystem::path file;
        uint64_t offset = 0; // where it starts in the file
    };

    virtual ~AssetPacksSdk() = default;
    virtual void fetch(const std::string& /*pack*/) {}
    virtual void cancel(const std::string& /*pack*/) {}
    virtual void askForConsent() {} // to use mobile data; the state tells the answer
    virtual State state(const std::string& /*pack*/) const { return State::Failed; }
    virtual double progress(const std::string& /*pack*/) const { return 0; } // 0 to 1
    virtual std::optional<Place> find(const std::string& /*pack*/, const std::string& /*file*/) const {
        return {};
    }
};

}
