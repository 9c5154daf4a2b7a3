/*
 * Picks a text by chance through the type's row; without a row or key it logs an error and returns
 * an empty string.
 */
#include "social/letters/RequestTextProvider.h"

#include "engine/base/Log.h"
#include "social/letters/LetterKind.h"
#include "social/letters/OneOfTexts.h"

namespace game {

std::string RequestTextProvider::getText(const std::string& type) {
    auto kind = LetterKind::find(type);
    if (kind && !kind->text.empty()) return oneOfTexts(kind->text);
    Log::error("Empty localization key");
    return {};
}

}
