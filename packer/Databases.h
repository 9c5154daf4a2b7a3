// Makes a shipped database from the tables of a folder (databases/<name>/*.csv) and the rows that importers gave.
// Columns are name:type, an empty cell is null, @file stands for what is in that file.
#pragma once

#include "packer/Work.h"

namespace packer {

void packDatabase(Work& work, const std::vector<engine::Importer::Row>& rows, const std::string& target);

}
