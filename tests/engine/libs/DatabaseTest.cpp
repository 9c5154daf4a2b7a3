/*
 * Checks the SQLite wrapper: values go in through question marks, come back as rows, and failures
 * arrive as SqlError with SQLite's code and text. The tests work on one small table in memory,
 * which the fixture makes anew for each test. Only the damaged database needs a file on the disk.
 */
#include "engine/libs/Database.h"

#include "engine/base/Bytes.h"
#include "engine/libs/SqlError.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace engine {

struct DatabaseTest : testing::Test {
    // The column cell has no type, so SQLite leaves a value in the kind it came in. The remark
    // after the last semicolon holds no statement, and runAll() has to put up with that.
    DatabaseTest() { db.runAll("create table things (id integer primary key, cell); -- the end\n"); }

    // Gives 0, SQLite's code for success, when nothing is thrown. Exceptions other than SqlError
    // go through and fail the test.
    int codeOf(const std::function<void()>& job) {
        try {
            job();
        } catch (const SqlError& e) {
            return e.code();
        }
        return 0;
    }
    int count() { return db.query("select count(*) from things")[0][0].as<int>(); }

    Database db = Database::open(":memory:");
};

TEST_F(DatabaseTest, cellsKeepTheirKind) {
    // Among them are a number beyond 32 bits, a quote that would end a text pasted into the
    // statement, and a zero byte that would end a C string.
    Value cells[] = {
        {}, int64_t(1) << 40, -0.5, "O'Neil; drop table things", std::string("a\0b", 3), Bytes{0, 255}};
    for (const Value& cell : cells) EXPECT_EQ(db.run("insert into things (cell) values (?)", cell), 1);
    // SQLite stores null for a blob with a null pointer, so empty bytes need care on their way in.
    db.run("insert into things (cell) values (?)", Bytes());
    db.run("insert into things (cell) values (?)", true);

    // Ids count up from 1, so in this order rows[i] belongs to cells[i]; the two further inserts
    // make it 8 rows.
    Rows rows = db.query("select cell, id from things where id > ? order by id", 0);
    ASSERT_EQ(rows.size(), 8u);
    EXPECT_TRUE(rows[0]["cell"].isNothing());
    for (int i = 1; i < 5; ++i) EXPECT_EQ(rows[i]["cell"], cells[i]) << i;
    EXPECT_EQ(rows[5]["cell"].as<Bytes>(), (Bytes{0, 255}));
    EXPECT_EQ(rows[6]["cell"].as<Bytes>(), Bytes());
    EXPECT_EQ(rows[7]["cell"].as<int>(), 1);
    EXPECT_TRUE(rows[7].has("id"));
    EXPECT_FALSE(rows[7].has("name"));
    // A column that isn't there reads as nothing, just like a null cell; only has() tells them
    // apart.
    EXPECT_TRUE(rows[7]["name"].isNothing());
    // The names of the columns are known even when no row is found.
    EXPECT_EQ(db.query("select * from things where id = 99").columns(), (Row::Columns{"id", "cell"}));
}

TEST_F(DatabaseTest, tellsHowManyRowsChanged) {
    for (int i = 0; i < 3; ++i) db.run("insert into things (cell) values (?)", i);
    // The cells are 0, 1 and 2, so two of them are above 0.
    EXPECT_EQ(db.run("update things set cell = 7 where cell > ?", 0), 2);
    EXPECT_EQ(db.run("update things set cell = 7 where cell = ?", "nobody"), 0);
    EXPECT_EQ(db.run("create table others (id)"), 0);
}

TEST_F(DatabaseTest, aTransactionKeepsAllOrNothing) {
    db.transaction([&] { db.run("insert into things (cell) values (1)"); });
    auto failing = [&] {
        db.run("insert into things (cell) values (2)");
        throw std::runtime_error("changed my mind");
    };
    // The exception has to reach the caller after the insert of 2 is undone, which leaves the one
    // row from before.
    EXPECT_THROW(db.transaction(failing), std::runtime_error);
    EXPECT_EQ(count(), 1);
    // SQLite refuses to begin a transaction within another, so this fails if the last one was left
    // open.
    db.transaction([&] { db.run("insert into things (cell) values (3)"); }); // works again
    EXPECT_EQ(count(), 2);
}

TEST_F(DatabaseTest, refusesWithCodeAndText) {
    EXPECT_EQ(codeOf([&] { db.run("insert into nobody values (1)"); }), 1);
    // An integer primary key insists on its type, unlike the other column, which takes anything.
    EXPECT_EQ(codeOf([&] { db.run("insert into things (id) values (?)", "text"); }), 20);
    // SQLite by itself would take the second question mark for null; here a missing value is an
    // error.
    EXPECT_EQ(codeOf([&] { db.query("select ?, ?", 1); }), 25);
    // run() takes exactly one statement: two are refused, and so is a text with none.
    EXPECT_EQ(codeOf([&] { db.run("delete from things; delete from things"); }), 21);
    EXPECT_EQ(codeOf([&] { db.run(" "); }), 21);
    EXPECT_EQ(codeOf([&] { db.runAll("delete from things; oops"); }), 1);
    EXPECT_EQ(codeOf([] { Database::open("/no/such/folder/file.sqlite"); }), 14);
    try {
        db.run("insert into nobody values (1)");
    } catch (const SqlError& e) {
        EXPECT_STREQ(e.what(), "no such table: nobody");
    }

    // The process id keeps test programs that run side by side from sharing the file.
    auto file = std::filesystem::temp_directory_path() / ("damaged" + std::to_string(getpid()) + ".sqlite");
    std::ofstream(file) << std::string(1000, 'x');
    // SQLite may look into the file only at the first query, so opening and asking stand in one
    // job, whichever of them fails.
    EXPECT_EQ(codeOf([&] { Database::open(file).query("select * from things"); }), 26);
    std::filesystem::remove(file);
}

}
