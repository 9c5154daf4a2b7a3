/*
 * Wraps the POSIX regex functions: a pattern is compiled once, in the constructor, and then serves
 * searches and replacements. Replacing cuts the matched front off the text round by round and
 * searches in what is left.
 */
#include "tools/spare/RegExNameWorker.h"

#include "engine/base/Error.h"

#include <regex.h>

namespace game {

struct RegExNameWorker::Regex {
    // Place 0 is the whole match, 1 to 9 are the groups, so any single digit after "$" is a valid
    // index.
    struct Groups : std::array<regmatch_t, 10> {
        std::string text(const std::string& rest, size_t group) const {
            auto& place = at(group);
            // A group that took no part in the match has the offset -1 and gives an empty text.
            return place.rm_so < 0 ? "" : rest.substr(size_t(place.rm_so), size_t(place.rm_eo - place.rm_so));
        }
    };

    Regex(const std::string& condition, int flags) {
        int code = regcomp(&compiled, condition.c_str(), flags);
        if (!code) return;
        char reason[200];
        regerror(code, &compiled, reason, sizeof reason);
        // Throwing here skips the destructor, so regfree never sees a pattern that failed to
        // compile.
        throw Error(condition + ": " + reason);
    }
    ~Regex() { regfree(&compiled); }
    bool find(const char* text, Groups& groups, bool isBegin = true) const {
        return !regexec(&compiled, text, groups.size(), groups.data(), isBegin ? 0 : REG_NOTBOL);
    }

    regex_t compiled;
};

RegExNameWorker::RegExNameWorker(const std::string& condition, bool ignoreCase)
    : regex_(std::make_unique<Regex>(condition, REG_EXTENDED | (ignoreCase ? REG_ICASE : 0))) {}
// Must stand here, where Regex is complete, or unique_ptr couldn't delete it.
RegExNameWorker::~RegExNameWorker() = default;

bool RegExNameWorker::isWantedName(const std::string& name) const {
    Regex::Groups groups;
    return regex_->find(name.c_str(), groups);
}

std::string RegExNameWorker::replace(const std::string& name, const std::string& replacer, int count) const {
    std::string result, rest = name;
    Regex::Groups groups;
    // Only the first round sees the full length; later ones set REG_NOTBOL, so "^" can't match at
    // a cut. A count of -1 moves away from 0 and sets no limit.
    for (; count != 0 && !rest.empty() && regex_->find(rest.c_str(), groups, rest.size() == name.size());
         count--) {
        size_t begin = size_t(groups[0].rm_so), end = size_t(groups[0].rm_eo);
        result += rest.substr(0, begin);
        for (size_t i = 0; i < replacer.size(); i++) {
            bool isGroup = replacer[i] == '$' && i + 1 < replacer.size() && std::isdigit(replacer[i + 1]);
            result += isGroup ? groups.text(rest, size_t(replacer[++i] - '0')) : std::string(1, replacer[i]);
        }
        // With "x*" and "-", "ab" becomes "-a-b": without this step the same empty match would
        // come back forever.
        if (begin == end && end < rest.size())
            result += rest[end++]; // nothing was found there: go on behind it
        rest = begin == end ? "" : rest.substr(end);
    }
    return result + rest;
}

}
