/*
 * Turns Base64 text into bytes, XORs them with the key, and gives the result with its SHA-1.
 */
#include "outreach/spare/DeepLinkDecryptor.h"

#include "core/util/Base64.h"
#include "core/util/Digest.h"
#include "core/util/StringTools.h"
#include "engine/base/Error.h"

namespace game {

DeepLinkDecryptor::DeepLinkDecryptor(std::string key) : key_(std::move(key)) {
    if (key_.empty()) throw Error("Empty key");
}

std::optional<DeepLinkDecryptor::Result> DeepLinkDecryptor::decrypt(std::string_view text) const {
    auto bytes = Base64::decode(text);
    if (!bytes) return {};
    std::string plain(bytes->begin(), bytes->end());
    // The key repeats: with three letters, byte 3 meets letter 0 again. An empty key would make
    // this a division by zero, hence the check in the constructor.
    for (size_t i = 0; i < plain.size(); ++i) plain[i] = char(plain[i] ^ key_[i % key_.size()]);
    return Result{plain, StringTools::byteToHex(Digest::sha1(plain))};
}

}
