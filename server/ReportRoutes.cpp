/*
 * Collects the game's reports and shows them as a table. AddReports appends each as a line of
 * JSON, and ShowReports goes through the whole file, keeps the latest lines and makes a row of
 * each that still reads like ExampleOfReport. The file is the only link between the two.
 */
#include "server/ReportRoutes.h"

#include "server/Example.h"
#include "server/PageRoutes.h"

#include <httplib.h>

#include <ctime>
#include <deque>
#include <fstream>

namespace server {
namespace {

constexpr std::size_t kShown = 1000; // reports

std::string FileOf(const State& state) {
    return state.dataFolder + "/reports.jsonl";
}

// In UTC: 1'000'000'000 becomes "2001-09-09 01:46:40".
std::string TimeText(std::time_t seconds) {
    const std::tm* const time = std::gmtime(&seconds);
    char text[32] = "";
    if (time) // or it is beyond all years
        std::strftime(text, sizeof text, "%F %T", time);
    return text;
}

// Needs a complete report, because [] on a const Json doesn't check that a member exists. The
// cells' text comes from requests, so each goes through Escape. HTML lets the closing tags of
// cells and rows be left out.
std::string RowOf(const Json& report) {
    std::string columns;
    for (const auto& [name, value] : report["Columns"].items())
        columns += name + ": " + value.dump() + "  ";
    std::string row = "<tr>";
    for (const std::string& cell :
         {TimeText(report["Time"]),
          report["Player"].get<std::string>(),
          report["Channel"].get<std::string>(),
          report["Name"].get<std::string>(),
          columns})
        row += "<td>" + Escape(cell);
    return row + '\n';
}

} // namespace

// Used twice: as the example of the route that takes reports, and to read the stored lines back.
Json ExampleOfReport() {
    return {
        {"Time", 10'000'000'000},
        {"Player", ""},
        {"Channel", "text"},
        {"Name", "text"},
        {"Columns", {{"*", nullptr}}}};
}

Json AddReports(GameRequest& request) {
    std::ofstream file(FileOf(request.state), std::ios::app);
    // dump writes no line breaks of its own and escapes those in strings, so each report takes
    // exactly one line, as getline needs.
    for (const Json& report : request.body.at("Reports"))
        file << report.dump() << '\n';
    return {};
}

void ShowReports(State& state, const httplib::Request&, httplib::Response& response) {
    std::deque<std::string> lines;
    std::ifstream file(FileOf(state));
    for (std::string line; std::getline(file, line);) {
        // Newest first. Dropping from the back keeps at most 1000 lines in memory, however long
        // the file is.
        lines.push_front(line);
        if (lines.size() > kShown)
            lines.pop_back();
    }
    std::string page = "<!DOCTYPE html><meta charset=utf-8><title>Reports</title>"
                       "<style>td, th { text-align: left; vertical-align: top; padding: 2px 12px }</style>"
                       "<table><tr><th>Time<th>Player<th>Channel<th>Name<th>Columns\n";
    for (const std::string& line : lines) {
        std::vector<std::string> faults; // if the server was killed while it wrote
        // Without exceptions a broken line yields a discarded value, so it doesn't cost the whole
        // page.
        const Json report =
            ReadLike(ExampleOfReport(), Json::parse(line, nullptr, /*allow_exceptions=*/false), faults);
        if (!report.is_null())
            page += RowOf(report);
    }
    response.set_content(page + "</table>\n", "text/html");
}

} // namespace server
