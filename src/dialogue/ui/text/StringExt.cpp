/*
 * Walks through a text in steps of one whole tag or one whole UTF-8 letter, as endOf() finds them,
 * so that no cut falls inside either. The three methods differ in what they do with a step: count
 * it, cut before it or leave it out. A '<' with no '>' after it counts as a letter.
 */
#include "dialogue/ui/text/StringExt.h"

namespace game {

namespace {

// Where the tag or letter at `place` ends.
size_t endOf(const std::string& text, size_t place, bool& isTag) {
    size_t close = text[place] == '<' ? text.find('>', place) : text.npos;
    isTag = close != text.npos;
    if (isTag) return close + 1;
    do ++place;
    while (place < text.size() && (text[place] & 0xc0) == 0x80); // the rest of a letter of several bytes
    return place;
}

}

int StringExt::richTextLength(const std::string& text) {
    int letters = 0;
    bool isTag = false;
    for (size_t place = 0; place < text.size(); letters += !isTag) place = endOf(text, place, isTag);
    return letters;
}

std::string StringExt::richTextSubString(const std::string& text, int letters, std::string& remainder) {
    std::vector<std::string> open; // tags, with their brackets
    size_t place = 0;
    while (place < text.size()) {
        bool isTag = false;
        size_t end = endOf(text, place, isTag);
        // Stops at the next letter rather than right after the last one, so that closing tags in
        // between still belong to the shown part: "<b>ab</b>c" with 2 letters gives "<b>ab</b>"
        // and leaves "c".
        if (!isTag && letters-- <= 0) break;
        if (isTag && text[place + 1] != '/')
            open.push_back(text.substr(place, end - place));
        else if (isTag && !open.empty())
            open.pop_back();
        place = end;
    }
    std::string shown = text.substr(0, place), reopened;
    // The innermost tag is closed first. Its name ends at '=' or '>', so <color=red> gives
    // </color>.
    for (size_t i = open.size(); i-- > 0;)
        shown += "</" + open[i].substr(1, open[i].find_first_of("=>") - 1) + ">";
    for (auto& tag : open) reopened += tag;
    remainder = reopened + text.substr(place);
    return shown;
}

std::string StringExt::withoutTags(const std::string& text) {
    std::string plain;
    bool isTag = false;
    for (size_t place = 0, end; place < text.size(); place = end) {
        end = endOf(text, place, isTag);
        if (!isTag) plain += text.substr(place, end - place);
    }
    return plain;
}

}
