/*
 * Gives YAML and CSV texts straight to the packer's readers and checks the values, the places they
 * remember and the problems they report. The name passed beside each text is what the places and
 * errors begin with.
 */
#include "packer/Csv.h"
#include "packer/Yaml.h"

#include <gtest/gtest.h>

namespace packer {

TEST(Yaml, keepsWordsAndPlaces) {
    Problems problems;
    // A bare ~ becomes an empty Source, the quoted one stays a word, and 007 keeps its zeros.
    Source root = readYaml("node: 007\nparts:\n  - Label: {text: \"~\", size: ~}\n", "a.yaml", problems);
    EXPECT_TRUE(problems.errors().empty());
    EXPECT_EQ(root.find("node")->word, "007");
    const Source* label = root.find("parts")->list.at(0).find("Label");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->find("text")->word, "~");
    EXPECT_TRUE(label->find("text")->isQuoted);
    EXPECT_FALSE(*label->find("size"));
    EXPECT_EQ(label->find("size")->place.toText(), "a.yaml:3");
}

TEST(Yaml, reportsWhatCannotBeRead) {
    Problems problems;
    EXPECT_FALSE(readYaml("a: 1\nb: [1,\n", "broken", problems));
    // The repeated key is reported, yet both entries stay in the map, hence 3.
    EXPECT_EQ(readYaml("a: 1\nb: 2\na: 3\n", "twice", problems).map.size(), 3u);
    EXPECT_FALSE(readYaml("", "empty", problems));
    ASSERT_EQ(problems.errors().size(), 3u);
    EXPECT_TRUE(problems.errors()[0].starts_with("broken:")) << problems.errors()[0];
    // The errors don't come in the order of reading: empty was read after twice.
    EXPECT_EQ(problems.errors()[1], "empty: there is nothing in the file");
    EXPECT_EQ(problems.errors()[2], "twice:3: a stands here twice");
}

TEST(Csv, readsQuotedCellsAndLines) {
    Problems problems;
    Csv table("KEY,English\r\n\r\nhi,\"Hello, \"\"you\"\"\nthere\"\nshort\nlong,1,2\n", "t.csv", problems);
    EXPECT_EQ(table.head, (std::vector<std::string>{"KEY", "English"}));
    ASSERT_EQ(table.rows.size(), 3u);
    EXPECT_EQ(table.rows[0].cells[1], "Hello, \"you\"\nthere");
    EXPECT_EQ(table.rows[1].cells, (std::vector<std::string>{"short", ""}));
    // The blank line and the break inside the quotes count as lines, so hi begins on 3, short on 5
    // and long on 6.
    EXPECT_EQ(table.rows[1].place.line(), 5);
    EXPECT_EQ(problems.errors(), std::vector<std::string>{"t.csv:6: 3 cells, the table has 2 columns"});
}

}
