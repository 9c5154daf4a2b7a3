/*
 * Finds the word closest to a misspelt one by counting edits. nearestWord compares without regard
 * to case and by whole letters rather than bytes, and distance fills a table of the edits between
 * all beginnings of two words.
 */
#include "core/util/Nearest.h"

#include "engine/base/Text.h"

namespace game {

// How many letters must be changed, added, left out or swapped with their neighbour.
static size_t distance(const std::u32string& a, const std::u32string& b) {
    std::vector<std::vector<size_t>> steps(a.size() + 1, std::vector<size_t>(b.size() + 1));
    for (size_t i = 0; i <= a.size(); ++i)
        for (size_t j = 0; j <= b.size(); ++j) {
            // One beginning is empty: each letter of the other is one edit.
            if (!i || !j) {
                steps[i][j] = i + j;
                continue;
            }
            steps[i][j] = std::min(
                {steps[i - 1][j] + 1, steps[i][j - 1] + 1, steps[i - 1][j - 1] + (a[i - 1] != b[j - 1])});
            // Swapped neighbours cost one edit, not two: "ab" to "ba" is 1.
            if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                steps[i][j] = std::min(steps[i][j], steps[i - 2][j - 2] + 1);
        }
    return steps[a.size()][b.size()];
}

std::string nearestWord(const std::string& word, const std::vector<std::string>& words) {
    std::u32string wanted = engine::Text::letters(engine::Text::lower(word));
    // One above the most edits allowed: 2 for short words, half the length for longer ones, so 4
    // for 8 letters.
    size_t least = std::max<size_t>(2, wanted.size() / 2) + 1;
    std::string nearest;
    for (auto& one : words) {
        size_t far = distance(wanted, engine::Text::letters(engine::Text::lower(one)));
        // On a tie the earlier word stays.
        if (far >= least) continue;
        least = far;
        nearest = one;
    }
    return nearest;
}

}
