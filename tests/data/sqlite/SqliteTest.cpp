/*
 * Exercises the SQLite side of the game's data: a shipped database that is copied to the data
 * folder, models read from it and written to it, and databases of the player's own. SetUp writes a
 * small shipped file, provider() joins a storage driver with a table and a strategy per model
 * type, and load() runs frames so that the answer can arrive. Other tests go straight to the
 * database manager by file name. The main rule they pin down is that a damaged or outdated copy of
 * a shipped file is replaced, while a file of the player stays as it is.
 */
#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"
#include "data/entities/UDModification.h"
#include "data/providers/BaseModelProvider.h"
#include "data/spare/SqliteDataProvider.h"
#include "data/spare/UserData_SQLite_StorageDriver.h"
#include "data/sqlite/SQLiteModelProviderStorageDriver.h"
#include "data/sqlite/SQLiteModelProviderStrategyWrapper.h"
#include "data/sqlite/SqliteDatabaseManager.h"
#include "data/sqlite/UDModificationSQliteStrategy.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/libs/Database.h"
#include "engine/libs/SqlError.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Shell : public GEModel {
public:
    using GEModel::GEModel;
    // The defaults differ from the cells of the shipped rows, so a test can tell a cell that was
    // read from one that was passed over.
    std::string owner = "nobody";
    int price = 5;
    bool isRare = false;
    static void describe(Describe<Shell>&);
};
DESCRIBE(Shell) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("owner", &Shell::owner).tag(modelField, "owner");
    d.field("price", &Shell::price).tag(modelField, "price");
    // The tag holds the column's name, which needn't be the field's.
    d.field("isRare", &Shell::isRare).tag(modelField, "rare");
}

class Note : public BaseModel {
public:
    std::string title;
    int pages = 1;
    static void describe(Describe<Note>&);
};
DESCRIBE(Note) {
    d.creates<BaseModel>();
    // The tag modelDataId makes the title the key by which updateData finds the row.
    d.field("title", &Note::title).tag(modelField, "title").tag(modelDataId, "yes");
    d.field("pages", &Note::pages).tag(modelField, "pages");
}

class SqliteTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        // This has to be set first, since the next calls ask for this folder.
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        std::filesystem::create_directories(Device::shippedFolder());
        auto shipped = engine::Database::open(Device::shippedFolder() / "shells.sqlite");
        // The id column has no type, so it can hold 'abc' and null beside 7. The cells 'much' and
        // 2 are meant not to fit their columns neatly either.
        shipped.runAll(
            "create table shells (id, name text, owner text, price integer, rare integer);"
            "insert into shells values ('abc', 'cowrie', null, null, 2), (7, 'conch', 'Ann', '12', 0),"
            "                          (null, 'whelk', 12, 'much', 0);"
            "create table modifications (id integer, name text, model_name text, field_name text,"
            "                            model_id text, field_value integer, field_delta integer);"
            "insert into modifications values (1, 'a', 'resource', 'count', 'gold', null, 5),"
            "                                 (2, 'b', 'resource', 'count', '12', 0, null);");
    }
    std::shared_ptr<BaseModelProvider> provider(int version = 1) {
        // Changes need a strategy of their own, because their model_id column holds a name in one
        // row and a number in another.
        SQLiteModelProviderStrategyWrapper::Tables tables{
            {&Type::of<Shell>(), {"shells", std::make_shared<SQLiteModelProviderStrategy>()}},
            {&Type::of<UDModification>(),
             {"modifications", std::make_shared<UDModificationSQliteStrategy>()}}};
        return std::make_shared<BaseModelProvider>(
            std::make_shared<SQLiteModelProviderStorageDriver>("shells.sqlite", version),
            std::make_shared<SQLiteModelProviderStrategyWrapper>(tables));
    }
    template<class T>
    std::vector<std::shared_ptr<T>> load(const std::shared_ptr<BaseModelProvider>& provider) {
        // Stays unset if the callback never comes, which is a failure, while a load that brought
        // nothing gives an empty list. The callback writes to this local variable, so it has to
        // come within the frames below.
        std::optional<std::vector<std::shared_ptr<T>>> models;
        provider->beginLoadModels({{&Type::of<T>(), {}}}, [&](const std::optional<ModelMap>& loaded) {
            models = loaded ? loaded->getModels<T>() : std::vector<std::shared_ptr<T>>();
        });
        game.frames(4);
        EXPECT_TRUE(models);
        return models.value_or(std::vector<std::shared_ptr<T>>());
    }
    // Throws an SqlError if the query can't be answered. The table's name is joined into the
    // statement as it stands.
    static int64_t countRows(const char* table) {
        return db("shells.sqlite")
            ->executeQuery({std::string("select count(*) from ") + table})[0][0]
            .as<int64_t>();
    }
    static std::shared_ptr<ISqliteDatabase> db(const char* name) {
        return SqliteDatabaseManager::getDatabase(name);
    }

    TestGame game;
};

TEST_F(SqliteTest, readsRowsOfEveryKind) {
    auto shells = load<Shell>(provider());
    ASSERT_EQ(shells.size(), 3u);
    std::vector<int> ids{shells[0]->id, shells[1]->id, shells[2]->id};
    // 7 is kept, and the rows with 'abc' and null get 1 and 2. The last one gets 2 although it is
    // the third row, so it isn't the row's position that counts.
    EXPECT_EQ(ids, (std::vector{1, 7, 2}));
    EXPECT_EQ(shells[0]->owner, "nobody") << "an empty cell keeps the default";
    EXPECT_TRUE(shells[0]->isRare);
    EXPECT_EQ(shells[1]->price, 12);
    // 'much' is no number, so the default stays, whereas the text '12' above was taken as 12.
    EXPECT_EQ(shells[2]->price, 5);
    EXPECT_EQ(shells[2]->owner, "12") << "numbers can be texts";

    auto modifications = load<UDModification>(provider());
    ASSERT_EQ(modifications.size(), 2u);
    EXPECT_EQ(modifications[0]->model_name_id, "gold");
    EXPECT_EQ(modifications[0]->change.delta, 5);
    EXPECT_FALSE(modifications[0]->change.value);
    // The same column gave the name "gold" above. A text that is a number is taken as an id.
    EXPECT_EQ(modifications[1]->model_id, 12);
    // Zero is a value to set, unlike the null of the first row, which leaves the value unset.
    EXPECT_EQ(modifications[1]->change.value, 0);
}

TEST_F(SqliteTest, writesWhatItReads) {
    auto store = provider();
    auto shells = load<Shell>(store);
    // Pasted into a statement, this text would end it and drop the table. It has to come back
    // letter by letter.
    shells[1]->owner = "O'Brien'); drop table shells; --";
    shells[1]->isRare = true;
    auto gift =
        UDModification::createUDModification(Type::of<UDModification>(), "boat", "speed", {.delta = -2});
    gift->setId(9);
    std::vector<bool> answers;
    store->beginSaveModels({{&Type::of<Shell>(), {shells[1]}}, {&Type::of<UDModification>(), {gift}}},
                           [&](bool saved) { answers.push_back(saved); });
    store->beginDeleteModels({{&Type::of<UDModification>(), {std::make_shared<UDModification>(1, "a")}}},
                             [&](bool deleted) { answers.push_back(deleted); });
    game.frames(4);
    EXPECT_EQ(answers, (std::vector{true, true}));

    shells = load<Shell>(store);
    // Still three rows: the saved one took the place of its older self and is now read last.
    ASSERT_EQ(shells.size(), 3u);
    EXPECT_EQ(shells[2]->name(), "conch");
    EXPECT_EQ(shells[2]->owner, "O'Brien'); drop table shells; --");
    EXPECT_TRUE(shells[2]->isRare);
    auto modifications = load<UDModification>(store);
    // One of the two shipped changes was deleted and the gift was added, so the gift is the
    // second.
    ASSERT_EQ(modifications.size(), 2u);
    EXPECT_EQ(modifications[1]->model_name_id, "boat");
    EXPECT_EQ(modifications[1]->change.delta, -2);
}

TEST_F(SqliteTest, aBatchIsWrittenWholeOrNotAtAll) {
    std::string addShell = "insert into shells (name) values ('pearl')";
    EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{addShell}, {addShell}}));
    EXPECT_EQ(countRows("shells"), 5);
    // The last statement fails, so the two rows before it are taken back. Otherwise there would be
    // 7.
    EXPECT_FALSE(db("shells.sqlite")->executeNonQuery({{addShell}, {addShell}, {"insert into nothing"}}));
    EXPECT_EQ(countRows("shells"), 5);
}

TEST_F(SqliteTest, aDamagedCopyOfAShippedDatabaseIsReplaced) {
    auto copy = Device::dataFolder() / "shells.sqlite";
    load<Shell>(provider());
    // To SQLite an empty file is a valid database without tables, so opening it isn't enough to
    // notice the loss.
    for (const char* damage : {"no database at all, whatever its name may say", ""}) {
        Files::replace(copy, damage);
        EXPECT_EQ(load<Shell>(provider()).size(), 3u);
    }
    // The head is good, what follows isn't.
    std::string text = *Files::read(copy);
    // One text keeps the first 100 characters and has its full length, the other is cut off after
    // 5000. The copy read above is a good one, as the loop before ended with a successful load.
    for (auto& damage : {text.substr(0, 100) + std::string(text.size() - 100, 'x'), text.substr(0, 5000)}) {
        Files::replace(copy, damage);
        EXPECT_EQ(countRows("shells"), 3);
    }
}

TEST_F(SqliteTest, aCopyWithoutAShippedTableOrColumnIsReplaced) {
    for (const char* damage : {"drop table shells", "alter table shells drop column owner"}) {
        EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{damage}}));
        // Stays unset if the callback never comes, so the check below tells that from an empty
        // result.
        std::optional<Rows> owners;
        db("shells.sqlite")->beginExecuteQuery({"select owner from shells"}, [&](auto& rows) {
            owners = rows;
        });
        game.frames(2);
        EXPECT_TRUE(owners && owners->size() == 3) << damage;
    }
    EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{"alter table shells drop column owner"}}));
    // The insert names the dropped column. The copy is replaced and the insert is done on the new
    // one, which makes 3 + 1 = 4 rows.
    EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{"insert into shells (owner) values ('Eve')"}}));
    EXPECT_EQ(countRows("shells"), 4);

    // A table or column that the shipped file lacks as well is an error of the statement.
    // Replacing the copy wouldn't help and would cost Eve's row.
    EXPECT_THROW(db("shells.sqlite")->executeQuery({"select * from pearls"}), SqlError);
    EXPECT_THROW(db("shells.sqlite")->executeQuery({"select size from shells"}), SqlError);
    EXPECT_EQ(countRows("shells"), 4) << "the shipped one has neither";
}

TEST_F(SqliteTest, replacingADamagedCopyCanBeForbidden) {
    EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{"drop table shells"}}));
    // The table is gone already, and with the mode off the query fails. Once the mode is on again,
    // the same query brings the shipped rows back.
    db("shells.sqlite")->setRecopyMode(false);
    EXPECT_THROW(countRows("shells"), SqlError);
    db("shells.sqlite")->setRecopyMode(true);
    EXPECT_EQ(countRows("shells"), 3);
}

TEST_F(SqliteTest, aDatabaseOfThePlayerIsNeverReplaced) {
    auto own = Device::dataFolder() / "own.sqlite";
    EXPECT_TRUE(db("own.sqlite")->executeNonQuery({{"create table notes (text)"}}));
    // Nothing was shipped under this name, so there is nothing to restore from. Reading throws,
    // writing returns false, and the file keeps its content for a later rescue.
    Files::replace(own, "damaged, but maybe not for good");
    EXPECT_THROW(db("own.sqlite")->executeQuery({"select * from notes"}), SqlError);
    EXPECT_FALSE(db("own.sqlite")->executeNonQuery({{"delete from notes"}}));
    EXPECT_EQ(Files::read(own), "damaged, but maybe not for good");
}

TEST_F(SqliteTest, plainModelsHaveATableWithoutAClassOfItsOwn) {
    auto own = db("own.sqlite");
    // The columns are found whatever the case of their letters. The title is unique, so that a row
    // with the same title can be replaced.
    EXPECT_TRUE(own->executeNonQuery({{"create table notes (TITLE text unique, Pages)"}}));
    Note note;
    note.title = "Bob's '); drop table notes; --";
    EXPECT_TRUE(SqliteDataProvider::insertOrReplaceData("own.sqlite", "notes", note));
    EXPECT_TRUE(own->executeNonQuery({{"insert into notes values ('odd', 'many'), ('other', 2)"}}));
    note.pages = 7;
    EXPECT_TRUE(SqliteDataProvider::updateData("own.sqlite", "notes", note));
    // Shell has no field tagged modelDataId, so no row can be chosen for the update.
    EXPECT_FALSE(SqliteDataProvider::updateData("own.sqlite", "notes", Shell(1, "no key")));
    EXPECT_FALSE(SqliteDataProvider::insertOrReplaceData("own.sqlite", "", note));

    std::string seen;
    // No frames run before the text is checked, so the callback has to be called before loadData
    // returns.
    SqliteDataProvider::loadData("own.sqlite", "notes", Type::of<Note>(), [&](const auto& notes) {
        for (auto& one : notes)
            seen +=
                static_cast<Note&>(*one).title + " " + std::to_string(static_cast<Note&>(*one).pages) + "|";
    });
    // The row 'odd' is missing as a whole because 'many' is no number. A Shell in the same case
    // kept its row and the default price.
    EXPECT_EQ(seen, note.title + " 7|other 2|") << "what doesn't fit is left out";
}

TEST_F(SqliteTest, aDatabaseOfThePlayersDataKeepsItsFirstNameAndItsRows) {
    UserData_SQLite_StorageDriver first("first.sqlite", 1);
    EXPECT_EQ(first.fileName(), "first.sqlite");
    EXPECT_TRUE(db("first.sqlite")->executeNonQuery({{"create table notes (title)"}}));
    auto later = std::make_shared<UserData_SQLite_StorageDriver>("second.sqlite", 2);
    // The name of the first run wins over the one asked for later, or the player's rows would be
    // left behind in the old file.
    EXPECT_EQ(later->fileName(), "first.sqlite");
    std::optional<Value> data;
    later->beginLoadData({}, [&](const Value& loaded) { data = loaded; });
    game.frames(4);
    ASSERT_TRUE(data && *data);
    // Without the table this query would throw, so an empty result shows that the file with the
    // table was opened.
    EXPECT_TRUE(data->as<std::shared_ptr<ISqliteDatabase>>()->executeQuery({"select * from notes"}).empty());
}

TEST_F(SqliteTest, aNewerVersionReplacesTheCopyAndItsJournal) {
    load<Shell>(provider(1));
    EXPECT_TRUE(db("shells.sqlite")->executeNonQuery({{"delete from shells"}}));
    // With the same version the copy stays, so the deletion lasts. Only the higher version below
    // brings back the three shipped rows.
    EXPECT_TRUE(load<Shell>(provider(1)).empty());
    auto journal = Device::dataFolder() / "shells.sqlite-journal";
    // SQLite takes a journal beside a database for an unfinished write and may play it back, which
    // would spoil the new file.
    Files::replace(journal, "of the old file");
    EXPECT_EQ(load<Shell>(provider(2)).size(), 3u);
    EXPECT_FALSE(std::filesystem::exists(journal));
}

TEST_F(SqliteTest, theFullDiskIsToldToThePlayer) {
    Toast::takeNews();
    std::optional<bool> written;
    // SQLite doesn't lower the page limit below the present size, so the file just can't grow. The
    // long text needs more room than it has, which has the same effect as a full disk.
    db("shells.sqlite")
        ->beginExecuteNonQuery({{"pragma max_page_count = 1"},
                                {"insert into shells (name) values (?)", {std::string(100000, 'x')}}},
                               [&](bool result) { written = result; });
    game.frames(2);
    EXPECT_EQ(written, false);
    auto toasts = Toast::takeNews().newLogs;
    ASSERT_EQ(toasts.size(), 1u);
    EXPECT_EQ(toasts[0].message, Localization::get("no_room_on_device"));
    EXPECT_EQ(toasts[0].duration, 10);
    EXPECT_EQ(countRows("shells"), 3);
}

}
