/*
 * Reads CSV text into Data, column by column, and writes it as compressed JSON under a name that
 * LoadDataFromServer asks for. ProcessDownloadedData has to run before WriteOutJSON, which writes
 * whatever Data holds.
 */
#include "game/sheets/SpreadsheetDownloader.h"

#include "engine/core/Log.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "game/sheets/TextCompression.h"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/erase.hpp>
#include <boost/algorithm/string/split.hpp>

void SpreadsheetDownloader::ProcessDownloadedData(std::string_view csv)
{
    std::vector<std::string> columns;
    while (!csv.empty()) {
        const std::size_t end = std::min(csv.find("\r\n"), csv.size());
        const std::string_view line = csv.substr(0, end);
        // Skips the line break too, but never past the end. Of "a,b\r\n1,2" the first round
        // removes 5 characters, the second the remaining 3.
        csv.remove_prefix(std::min(end + 2, csv.size()));
        if (line.find_first_not_of(" \t") == line.npos)
            continue;
        std::vector<std::string> cells;
        boost::split(cells, line, boost::is_any_of(","));
        // The first line that isn't blank names the columns. Clearing them keeps a second run from
        // appending to the rows of the first.
        if (columns.empty()) {
            columns = cells;
            for (const std::string& column : columns)
                Data[column].clear();
            continue;
        }
        // Keeps all columns equally long: short rows get empty cells, and surplus cells are cut
        // off.
        cells.resize(columns.size());
        for (std::size_t i = 0; i < columns.size(); ++i)
            Data[columns[i]].push_back(boost::erase_all_copy(cells[i], "\""));
    }
}

void SpreadsheetDownloader::WriteOutJSON() const
{
    const std::filesystem::path file = Files::DataFolder() / "Data" / (System + "_data_sheet_" + Version + ".txt");
    if (Files::Replace(file, TextCompression::CompressString(WriteRecord(Data))))
        Log::Message(file.string());
}
