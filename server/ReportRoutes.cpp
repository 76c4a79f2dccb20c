#include "server/ReportRoutes.h"

#include "server/GameRequest.h"
#include "server/PageRoutes.h"

#include <ctime>
#include <deque>
#include <fstream>

namespace server {
namespace {

constexpr std::size_t kShown = 1000; // reports

std::string FileOf(const State& state) {
    return state.dataFolder + "/reports.jsonl";
}

std::string TimeText(std::time_t seconds) {
    char text[32];
    std::strftime(text, sizeof text, "%F %T", std::gmtime(&seconds));
    return text;
}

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

// Only what the page can show is kept.
void Check(const Json& report) {
    report.at("Time").get<std::uint32_t>();
    for (const char* text : {"Player", "Channel", "Name"})
        report.at(text).get_ref<const std::string&>();
    report.at("Columns").get_ref<const Json::object_t&>();
}

} // namespace

void AddReports(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        std::string lines;
        for (const Json& report : body.at("Reports")) {
            Check(report);
            lines += report.dump() + '\n';
        }
        std::ofstream(FileOf(state), std::ios::app) << lines;
        Answer(response, kOk);
    });
}

void ShowReports(State& state, const httplib::Request&, httplib::Response& response) {
    std::deque<std::string> lines;
    std::ifstream file(FileOf(state));
    for (std::string line; std::getline(file, line);) {
        lines.push_front(line);
        if (lines.size() > kShown)
            lines.pop_back();
    }
    std::string page = "<!DOCTYPE html><meta charset=utf-8><title>Reports</title>"
                       "<style>td, th { text-align: left; vertical-align: top; padding: 2px 12px }</style>"
                       "<table><tr><th>Time<th>Player<th>Channel<th>Name<th>Columns\n";
    for (const std::string& line : lines) {
        const Json report = Json::parse(line, nullptr, /*allow_exceptions=*/false);
        if (report.is_object()) // or the server was killed while it wrote
            page += RowOf(report);
    }
    response.set_content(page + "</table>\n", "text/html");
}

} // namespace server
