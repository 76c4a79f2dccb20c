/*
 * Completes the tables of card albums: for each row it works out the path of the picture, writes
 * the download address of the large one and, where the album has a key column, the MD5 of the
 * small one. The result is a table in the folder for made files, and the entry in assets is turned
 * to it, so whoever reads assets afterwards gets the completed table.
 */
#include "tools/content/CardPictures.h"

#include "engine/core/Files.h"
#include "tools/content/Files.h"
#include "utility/EncryptUtility.h"

#include <algorithm>

namespace content {
namespace {

constexpr const char *kSmall = "Images/", *kLarge = "Images/Large/";

constexpr struct {
    const char* table;
    const char* folder; // of its pictures, unless a column names it
    const char* folderColumn;
    const char* nameColumn;
    const char* addressColumn;
    const char* keyColumn;
} kAlbums[] = {
    {"Excels/Activities/ActivitiesSetting_ZvsCard.tsv",
     "Activities/cardseason1",
     "",
     "ImageName",
     "Url",
     "Md5"},
    {"Excels/Game/GameSetting_CollectCard.tsv", "", "ImageName", "SpriteName", "RemoteImage", ""},
};

// The cell of a row under the heading; null if the table has no such column.
std::string* CellOf(Cells& row, const Cells& header, const std::string& heading) {
    // Points into the row, which must be as long as the header; LinkCardPictures lengthens short
    // rows first.
    const auto column = std::ranges::find(header, heading);
    return column == header.end() ? nullptr : &row[static_cast<std::size_t>(column - header.begin())];
}

} // namespace

std::string AddressOfCard(const std::string& resource) {
    // The resource must begin with Images/Large/, which is cut off by length alone:
    // "Images/Large/Activities/A.png" gives "activities/a.png".
    return engine::ToLower(resource.substr(std::string(kLarge).size()));
}

void LinkCardPictures(const Folders& folders, Assets& assets, std::vector<std::string>& problems) {
    for (const auto& album : kAlbums) {
        const auto table = assets.find(album.table);
        if (table == assets.end())
            continue;
        std::vector<Cells> rows = ReadTable(table->second);
        const Cells header = rows.front();
        std::string result = Join(header);
        // Row 0 is the header, so row i stands in line i + 1 of the file.
        for (std::size_t i = 1; i < rows.size(); ++i) {
            Cells& row = rows[i];
            row.resize(std::max(row.size(), header.size()));
            const std::string* folder = CellOf(row, header, album.folderColumn);
            const std::string* name = CellOf(row, header, album.nameColumn);
            const std::string path = (folder ? *folder : album.folder) + "/" + (name ? *name : "") + ".png";
            if (!assets.contains(kLarge + path))
                problems.push_back(
                    table->second + ":" + std::to_string(i + 1) + ": there is no picture " + kLarge + path);
            if (std::string* address = CellOf(row, header, album.addressColumn))
                *address = AddressOfCard(kLarge + path);
            const auto small = assets.find(kSmall + path);
            // Without a small picture the cell keeps what the table had.
            if (std::string* key = CellOf(row, header, album.keyColumn); key && small != assets.end())
                *key = EncryptUtility::GetMd5Text(engine::ReadFile(small->second).value_or(""));
            result += Join(row);
        }
        // Problems above name the file that was read, so the entry changes only after the last
        // row.
        table->second = folders.made + "/" + album.table;
        if (engine::ReadFile(table->second) != result) // else it need not be packed again
            WriteFile(table->second, result);
    }
}

} // namespace content
