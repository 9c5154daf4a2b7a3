#include "social/letters/RequestTextProvider.h"

#include "engine/base/Log.h"
#include "social/letters/OneOfTexts.h"

namespace game {

std::string RequestTextProvider::getText(const std::string& type) {
    static const std::map<std::string, const char*> keys{{"ask_life", "social_ask_life"},
                                                         {"send_life", "social_send_life"},
                                                         {"ask_rum", "social_ask_rum"},
                                                         {"send_rum", "social_send_rum"},
                                                         {"ask_invite", "social_ask"},
                                                         {"get_coins", "social_get_coins"},
                                                         {"get_moves", "social_thx_for_help"},
                                                         {"send_moves", "social_send_moves"},
                                                         {"thank_moves", "social_thx_for_moves"},
                                                         {"thank_coins", "social_thx"}};
    auto key = keys.find(type);
    if (key == keys.end()) {
        Log::error("Empty localization key");
        return {};
    }
    return oneOfTexts(key->second);
}

}
