/*
 * Turns text into acts that are ready to begin. wordsOf() parts the text into words for each act,
 * of() finds the act by its first word, and take() hands the others to the readers that the act's
 * constructor set up with takes(). Those readers write straight into the act's own variables.
 * Choices are checked apart from this, by checkChoices(), and text() turns an act back into what
 * read() accepts.
 */
#include "core/acts/Act.h"

#include "core/registry/Subclasses.h"
#include "core/util/StringTools.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(Act) {}

namespace {

// The words of each act.
std::vector<std::vector<std::string>> wordsOf(const std::string& text) {
    // Starts with one empty act, so that there is a back() to add words to.
    std::vector<std::vector<std::string>> acts(1);
    std::string word;
    bool isQuoted = false, isWord = false;
    auto end = [&] {
        // Looks at isWord and not at the length, so an empty quoted word is kept while repeated
        // blanks add nothing.
        if (std::exchange(isWord, false)) acts.back().push_back(std::exchange(word, ""));
    };
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        // Must come before the test for a single quote, which would close the word here. Only
        // inside quotes does a pair mean one quote: 'it''s' gives it's.
        if (isQuoted && text.substr(i, 2) == "''") {
            word += c;
            i++;
        } else if (c == '\'') {
            isQuoted = !isQuoted;
            // Makes '' a word, though no character follows. Quotes may also open within a word:
            // a'b c'd is the single word "ab cd".
            isWord = true;
        } else if (isQuoted || !std::strchr(" \t\r\n;", c)) {
            word += c;
            isWord = true;
        } else {
            end();
            if (c == ';') acts.emplace_back();
        }
    }
    if (isQuoted) throw Error("a quote of \"" + text + "\" never ends");
    end();
    // Drops what a trailing or doubled ";" leaves behind, so "close;" is one act and an empty text
    // is none. It also lets of() count on a first word.
    std::erase_if(acts, [](auto& words) { return words.empty(); });
    return acts;
}

std::string whichInstead(const std::string& word, const std::vector<std::string>& known) {
    std::string hint = StringTools::didYouMean(word, known);
    // With no similar word to offer, the message lists all that are known.
    return hint.empty() ? "; there are " + Text::join(known, ", ") : hint;
}

template<class Number> bool readNumber(const std::string& word, Number& place) {
    auto number = Text::parse<Number>(word);
    if (number) place = *number;
    // Infinity and NaN are refused even when they parse.
    return number && std::isfinite(double(*number));
}

}

std::vector<std::shared_ptr<Act>> Act::all() {
    // Makes new objects on each call, so the act that of() returns shares no arguments with an
    // earlier one.
    auto acts = Subclasses<Act>::make();
    std::ranges::sort(acts, {}, &Act::name);
    return acts;
}

std::shared_ptr<Act> Act::of(const std::vector<std::string>& words) {
    std::vector<std::string> names;
    for (auto& act : all()) {
        if (act->name == words.at(0)) {
            act->take({words.begin() + 1, words.end()});
            return act;
        }
        names.push_back(act->name);
    }
    throw Error("there is no act " + words[0] + whichInstead(words[0], names));
}

std::vector<std::shared_ptr<Act>> Act::read(const std::string& text) {
    std::vector<std::shared_ptr<Act>> acts;
    for (auto& words : wordsOf(text)) acts.push_back(of(words));
    return acts;
}

void Act::take(const std::vector<std::string>& words) {
    // Kept before anything is read, so that the errors below can quote the whole act through
    // text().
    words_ = words;
    size_t next = 0;
    for (auto& [name, kind, choices, read, takesRest] : arguments_) {
        // Takes whatever is left, even nothing, and ignores what the reader returns. An argument
        // declared after it would find no words.
        if (takesRest) {
            while (next < words.size()) read(words[next++]);
        } else if (next == words.size()) {
            throw Error(text() + " lacks " + kind + ": " + name);
        } else if (!read(words[next++])) {
            throw Error(text() + ": " + name + " is " + kind + ", not " + words[next - 1]);
        }
    }
    if (next < words.size()) throw Error(text() + " has a word too many: " + words[next]);
}

void Act::checkChoices() const {
    // Argument and word share an index, as each argument before a rest takes exactly one word. Of
    // a rest, only the first word would be compared.
    for (size_t i = 0; i < arguments_.size() && i < words_.size(); i++) {
        auto known = arguments_[i].choices ? arguments_[i].choices() : std::vector<std::string>();
        // An empty list restricts nothing, whether no choices were given or none are known now.
        if (known.empty() || std::ranges::find(known, words_[i]) != known.end()) continue;
        throw Error(text() + ": there is no " + arguments_[i].name + " " + words_[i] +
                    whichInstead(words_[i], known));
    }
}

std::string Act::text() const {
    std::string text = name;
    for (auto& word : words_) text += " " + quoted(word);
    return text;
}

std::string Act::quoted(const std::string& word) {
    // An empty word needs quotes too, or it would vanish when read again. The word it's becomes
    // 'it''s'.
    bool isPlain = !word.empty() && word.find_first_of(" \t\r\n;'") == word.npos;
    return isPlain ? word : "'" + Text::replace(word, "'", "''") + "'";
}

void Act::takes(const std::string& name, std::string& place, Choices choices) {
    // Holds the place by reference until take() runs, so the variable must live as long as the
    // act.
    auto read = [&place](const std::string& word) {
        place = word;
        // Refuses '', which wordsOf() lets through as a word.
        return !word.empty();
    };
    arguments_.push_back({name, "a name", std::move(choices), read});
}
void Act::takes(const std::string& name, int& place) {
    auto read = [&place](const std::string& word) { return readNumber(word, place); };
    arguments_.push_back({name, "a whole number", {}, read});
}
void Act::takes(const std::string& name, double& place) {
    auto read = [&place](const std::string& word) { return readNumber(word, place); };
    arguments_.push_back({name, "a number", {}, read});
}
void Act::takes(const std::string& name, Vec2& place) {
    auto read = [&place](const std::string& word) {
        auto numbers = Text::split(word, ",");
        int column = 0, row = 0;
        if (numbers.size() != 2 || !readNumber(numbers[0], column) || !readNumber(numbers[1], row))
            return false;
        // Written from 1 but kept from 0: "4,4" becomes (3, 3). Both parts must be whole numbers.
        place = {float(column - 1), float(row - 1)};
        return true;
    };
    arguments_.push_back({name, "a place like 4,4", {}, read});
}
void Act::takes(const std::string& name, std::vector<std::string>& place) {
    auto read = [&place](const std::string& word) {
        // Adds to the list without clearing it, so a second take() on the same act would append.
        place.push_back(word);
        return true;
    };
    arguments_.push_back({name, "words", {}, read, true});
}

}
