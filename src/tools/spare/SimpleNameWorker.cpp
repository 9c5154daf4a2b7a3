/*
 * Looks for a plain text, in lower case on both sides if case is ignored, while the result is cut
 * from the original name.
 */
#include "tools/spare/SimpleNameWorker.h"

#include "engine/base/Text.h"

namespace game {

// searched reads ignoreCase_, so that member must stay declared before condition_.
SimpleNameWorker::SimpleNameWorker(const std::string& condition, bool ignoreCase)
    : ignoreCase_(ignoreCase), condition_(searched(condition)) {}

std::string SimpleNameWorker::searched(const std::string& name) const {
    return ignoreCase_ ? Text::lower(name) : name;
}

bool SimpleNameWorker::isWantedName(const std::string& name) const {
    return !condition_.empty() && searched(name).find(condition_) != name.npos;
}

std::string SimpleNameWorker::replace(const std::string& name, const std::string& replacer, int count) const {
    // An empty text would be found at the same place again and again.
    if (condition_.empty()) return name;
    std::string text = searched(name), result;
    size_t done = 0;
    for (size_t at = text.find(condition_); at != text.npos && count != 0; count--) {
        // Positions in text are used on name, so both need equal lengths. Ignoring case, "ab" to
        // "c" once turns "xABab" into "xcab".
        result += name.substr(done, at - done) + replacer;
        done = at + condition_.size();
        at = text.find(condition_, done);
    }
    return result + name.substr(done);
}

}
