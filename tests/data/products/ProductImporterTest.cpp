/*
 * Runs short texts in the products format through ProductImporter and checks the rows and errors
 * that come back. The tests hand their files to join, which returns them with the results filled
 * in; errors and rows then turn a result into plain text, so a whole table or list of mistakes is
 * compared at once. The tests share no state.
 */
#include "data/products/ProductImporter.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

namespace {

using File = engine::Importer::File;

// Finds and lists nothing, so a result depends on the files handed over alone.
class NoContent : public engine::Importer::Content {
public:
    Data find(const std::string&, const std::string&) const override { return {}; }
    std::vector<std::string> list(const std::string&) const override { return {}; }
};

// The importer writes its results into the files it is given, so they are taken by value and
// handed back.
std::vector<File> join(std::vector<File> files) {
    ProductImporter().join(files, NoContent());
    return files;
}

std::string errors(const File& file) {
    std::vector<std::string> lines;
    for (auto& error : file.result.errors) lines.push_back(std::to_string(error.line) + ": " + error.text);
    return Text::join(lines, "\n");
}

// The rows of a table, their cells in the order of its columns.
std::string rows(const File& file, const std::string& table) {
    std::string head;
    for (auto& one : ProductImporter().tables())
        if (one.name == table) head = one.head;
    std::vector<std::string> lines;
    for (auto& row : file.result.rows) {
        if (row.table != table) continue;
        std::vector<std::string> cells;
        for (auto& column : Text::split(head, ",")) {
            // The key of a cell is the part of the column before a colon. Without a colon find
            // gives npos and substr keeps the whole name.
            auto& cell = row.cells[column.substr(0, column.find(':'))];
            // An empty cell is left out, so later values move one place to the left in the text.
            if (cell) cells.push_back(cell.isNumber() ? std::to_string(cell.whole()) : cell.text());
        }
        lines.push_back(Text::join(cells, " "));
    }
    return Text::join(lines, "\n");
}

}

TEST(ProductImporter, aLineIsAProductWithAllThatItGivesAndCosts) {
    auto file = join({{"products/shop.products",
                       "# Gold\n\npack: 300 gold, life for 24 h, for 7 rum or $0.99 or 89,00 ₽\n",
                       {}}})[0];
    EXPECT_EQ(errors(file), "");
    auto expect = [&](const char* table, std::string expected) {
        // The longer names come first: if "pack" were replaced before them, "#pack_gold" would
        // become the number of pack followed by "_gold".
        for (std::string name : {"pack_gold", "pack_life", "pack_price", "pack_USD", "pack_RUB", "pack"})
            expected = Text::replace(expected, "#" + name, std::to_string(StringTools::idOf(name)));
        EXPECT_EQ(rows(file, table), expected);
    };
    expect("products", "#pack pack");
    // 24 h become 86400 seconds, and the price in rum is a modification too, with the count
    // negative.
    expect("modifications", "#pack_gold pack_gold resource count gold 300\n"
                            "#pack_life pack_life resource infinite_until life 86400\n"
                            "#pack_price pack_price resource count rum -7");
    expect("product_modifications", "#pack_gold #pack #pack_gold\n#pack_life #pack #pack_life");
    expect("product_ingame_prices", "#pack_price pack_price #pack #pack_price");
    expect("product_prices", "#pack_USD #pack USD 0.99\n#pack_RUB #pack RUB 89,00");
}

TEST(ProductImporter, namesEveryMistakeWithItsLine) {
    std::string wanted = "wanted what it gives, such as 5 additionalMoves or life for 24 h, got ",
                noPrice = " is no price: wanted 50 gold, $0.99 or 89,00 ₽";
    std::pair<const char*, std::string> cases[] = {
        {"add 5: 5 gold", "wanted a product, such as add_moves_5: 5 additionalMoves, for 50 gold"},
        {"add", "wanted a product, such as add_moves_5: 5 additionalMoves, for 50 gold"},
        {"add:", wanted + "\"\""},
        {"add: for 5 gold", "add gives either something or \"nothing\""},
        {"add: nothing, 5 gold", "add gives either something or \"nothing\""},
        {"add: gold", wanted + "\"gold\""},
        {"add: 0 gold", wanted + "\"0 gold\""},
        {"add: life for 2 weeks", wanted + "\"life for 2 weeks\""},
        {"add: 5 gold, 6 gold", "add gives gold twice"},
        {"add: 5 moves, for gold", "\"gold\"" + noPrice},
        {"add: 5 moves, for -5 gold", "\"-5 gold\"" + noPrice},
        {"add: 5 moves, for 0,00 ₽", "\"0,00 ₽\"" + noPrice},
        {"add: 5 moves, for 5 gold or 3 rum", "it costs either gold or rum"},
        {"add: 5 moves, for $1 or $2", "it has two prices in USD"},
        {"add: 2 moves, for 5 gold, 5 bombs", "the price comes last"},
    };
    // The messages are joined before they are compared, so a second mistake reported for the same
    // line would fail the case.
    for (auto& [line, error] : cases)
        EXPECT_EQ(errors(join({{"a.products", line, {}}})[0]), "1: " + error) << line;

    auto files = join({{"a.products", "add: 5 gold", {}}, {"b.products", "\nadd: 6 gold\nmore: 7 gold", {}}});
    EXPECT_EQ(errors(files[0]), "");
    EXPECT_EQ(errors(files[1]), "2: the name add is taken: a.products, line 1");
}

// Players' devices and game servers know them.
TEST(ProductImporter, oldProductsKeepTheirNumbers) {
    auto rewards = [](const char* second) {
        return join(
            {{"a.products", Text::format("reward_day: 100 gold\nreward_day_hammer: {0}", second), {}}})[0];
    };
    // Both products give 100 gold, so product 62 links to row 610 of the first one and adds just
    // 620 for its hammer.
    auto file = rewards("100 gold, 1 boostHammer");
    EXPECT_EQ(rows(file, "products"), "61 reward_day\n62 reward_day_hammer");
    EXPECT_EQ(rows(file, "modifications"), "610 reward_day_gold resource count gold 100\n"
                                           "620 reward_day_boostHammer resource count boostHammer 1");
    EXPECT_EQ(rows(file, "product_modifications"), "61 61 610\n62 62 610\n63 62 620");

    file = rewards("90 gold");
    EXPECT_EQ(errors(file), "") << "they share a row only while it is the same";
    // 90 gold can't share the row of 100 gold, so the second product gets a row under its own
    // name.
    EXPECT_NE(rows(file, "modifications").find("reward_day_hammer_gold resource count gold 90"),
              std::string::npos);
}

}
