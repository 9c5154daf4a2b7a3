/*
 * Answers through later() that there is no film, so that a caller hears of it after its own call
 * has returned.
 */
#include "engine/device/sdk/AdsSdk.h"

namespace engine {

void AdsSdk::load(Kind kind) {
    if (kind == Kind::Rewarded) later([this] { available.raise(false); });
}

void AdsSdk::show(Kind kind, const std::string&) {
    later([this, kind] { failed.raise(kind, {509, "No ads on this device"}); });
}

}
