// Notes the first error that is logged while it lives.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"

namespace game {

class FirstError {
public:
    FirstError() { Log::received.add(listener_); }
    ~FirstError() { Log::received.remove(listener_); }
    FirstError(const FirstError&) = delete;

    const std::string& text() const { return text_; } // empty: there was none

private:
    std::string text_;
    const Action<std::string, std::string, Log::Level> listener_ =
        [this](const std::string& text, const std::string&, Log::Level level) {
            if (level != Log::Level::Log && level != Log::Level::Warning && text_.empty()) text_ = text;
        };
};

}
