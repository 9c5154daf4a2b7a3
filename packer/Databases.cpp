/*
 * Builds a database file anew, from the CSV files of one folder and from imported rows. For each
 * table a Table object reads the head, creates the SQL table and inserts the rows of its text. It
 * then stays alive with its columns and insert statement, so that imported rows can be added by
 * column name. Everything after opening the file runs in one transaction.
 */
#include "packer/Databases.h"

#include "engine/base/Text.h"
#include "engine/libs/Database.h"
#include "packer/Csv.h"
#include "packer/Kinds.h"

namespace packer {

using engine::Text;
using engine::Value;

namespace {

struct Column {
    std::string name;
    std::string type; // int, real, text, blob
};

// SQL wants quotes inside a quoted name doubled, so a"b becomes "a""b". Table and column names
// come from files and may hold such characters.
std::string quote(const std::string& name) { return '"' + Text::replace(name, "\"", "\"\"") + '"'; }

class Table {
public:
    // The text comes apart from the file's name, so a table can also be made from a bare head for
    // which there is no file.
    Table(Work& work, engine::Database& database, const std::string& folder, const std::string& file,
          const std::string& text)
        : work_(work), database_(database), folder_(folder),
          csv_(text, work.files.pathOf(folder + file), work.problems) {
        static const std::map<std::string, std::string> types{
            {"int", "integer"}, {"real", "real"}, {"text", "text"}, {"blob", "blob"}};
        std::vector<std::string> columns, places;
        for (const std::string& cell : csv_.head) {
            // "age:int" gives age and int; "name" without a colon is a text column. An unknown
            // type is reported and the column is made as text, so that the other columns are still
            // checked.
            size_t colon = cell.find(':');
            columns_.push_back({cell.substr(0, colon), colon == cell.npos ? "text" : cell.substr(colon + 1)});
            auto type = types.find(columns_.back().type);
            if (type == types.end())
                work.error(Place(work.files.pathOf(folder + file), 1),
                           cell + ": a column is int, real, text or blob");
            columns.push_back(quote(columns_.back().name) + " " +
                              (type == types.end() ? "text" : type->second));
            places.push_back("?");
        }
        if (columns.empty()) {
            work.error(Place(work.files.pathOf(folder + file)), "a table has a head line");
            return;
        }
        // Drops the four characters of ".csv", so the file's name has to end so even where no such
        // file exists.
        std::string name = quote(file.substr(0, file.size() - 4));
        database.run("create table " + name + " (" + Text::join(columns, ", ") + ")", std::vector<Value>());
        insert_ = "insert into " + name + " values (" + Text::join(places, ", ") + ")";
        // Csv gives a row as many cells as the head has, so the cells fit both columns_ and the
        // question marks in insert_.
        for (auto& [place, cells] : csv_.rows) {
            std::vector<Value> values;
            for (size_t i = 0; i < cells.size(); ++i) values.push_back(read(cells[i], columns_[i], place));
            database_.run(insert_, values);
        }
    }

    // Cells come by column name and are put in the order of the columns. Columns that the row
    // doesn't name stay null. A cell without a column is reported and left out, but the row is
    // still inserted.
    void add(const Data& cells, const Place& place) {
        std::vector<Value> values(columns_.size());
        for (auto& [name, cell] : cells.map()) {
            auto column =
                std::find_if(columns_.begin(), columns_.end(), [&](auto& one) { return one.name == name; });
            if (column == columns_.end()) {
                work_.error(place, "its table has no column " + name);
                continue;
            }
            // The type of the cell decides how it is stored, except that a string for a blob
            // column goes in as bytes. Flags become whole numbers.
            Value& value = values[size_t(column - columns_.begin())];
            if (cell.is<std::string>() && column->type == "blob")
                value = Bytes(cell.text().begin(), cell.text().end());
            else if (cell.is<std::string>())
                value = cell.text();
            else if (cell.is<double>())
                value = cell.number();
            else if (cell)
                value = cell.is<bool>() ? int64_t(cell.flag()) : cell.whole();
        }
        database_.run(insert_, values);
    }

private:
    // Text that doesn't parse as its column's number is reported and becomes null.
    Value read(const std::string& cell, const Column& column, const Place& place) {
        if (cell.empty()) return {};
        if (column.type == "int") {
            if (auto whole = Text::parse<int64_t>(cell)) return *whole;
            work_.error(place, column.name + ": wanted a whole number, got \"" + cell + '"');
        } else if (column.type == "real") {
            if (auto number = Text::parse<double>(cell)) return *number;
            work_.error(place, column.name + ": wanted a number, got \"" + cell + '"');
        } else {
            Bytes bytes(cell.begin(), cell.end());
            // Holds for text columns as well as for blobs: "@map.bin" takes the content of map.bin
            // in the table's folder. If there is no such file, the cell keeps its own text.
            if (cell[0] == '@') {
                std::string file = folder_ + cell.substr(1);
                if (work_.files.has(file))
                    bytes = work_.read(file);
                else
                    work_.error(place, column.name + ": there is no file " + cell.substr(1));
            }
            if (column.type == "blob") return bytes;
            return std::string(bytes.begin(), bytes.end());
        }
        return {};
    }

    Work& work_;
    engine::Database& database_;
    std::string folder_;
    Csv csv_;
    std::vector<Column> columns_;
    // With one question mark for each column, filled by the constructor and by add().
    std::string insert_;
};

}

// The old file goes first, or its tables would be in the way when they are created again.
void packDatabase(Work& work, const std::vector<engine::Importer::Row>& rows, const std::string& target) {
    std::filesystem::remove(target);
    auto database = engine::Database::open(target);
    database.transaction([&] {
        std::map<std::string, Table> tables;
        // work.file is a folder that ends with a slash. Tables are filed under their names without
        // ".csv", as the imported rows name them.
        for (const std::string& file : work.list(work.file))
            if (file.ends_with(".csv"))
                tables.try_emplace(file.substr(0, file.size() - 4), work, database, work.file, file,
                                   work.readText(work.file + file));
        // These tables exist even if no row was imported. try_emplace makes no Table when the name
        // is taken, so a CSV file of that name keeps its place and nothing is created twice.
        for (auto& [folder, name, head] : importedTables())
            if ("databases/" + folder + "/" == work.file)
                tables.try_emplace(name, work, database, work.file, name + ".csv", head);
        for (auto& row : rows) {
            auto table = tables.find(row.table);
            if (table == tables.end())
                work.error(work.place(), "there is no table " + row.table + " for imported rows");
            else
                table->second.add(row.cells, work.place());
        }
    });
}

}
