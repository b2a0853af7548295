/*
 * Writes the registered kinds of event as JSON for people to read. ExportToJson calls each
 * describe function in the order of registration, and Indent then breaks the finished text into
 * lines by its brackets and commas, without parsing it.
 */
#include "analytics/vocabulary/AnalyticsExporter.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "engine/fields/Records.h"

namespace {

std::string Indent(std::string_view json)
{
    std::string text;
    // It is unsigned, so the brackets must balance: one closing bracket too many would wrap it
    // round to a huge indent.
    std::size_t depth = 0;
    bool quoted = false, escaped = false;
    const auto startLine = [&] { text.append("\n").append(2 * depth, ' '); };
    for (const char c : json) {
        if (!quoted && (c == '}' || c == ']')) {
            --depth;
            startLine();
        }
        text += c;
        if (c == '"' && !escaped)
            quoted = !quoted;
        // The old flag counts as well: of two backslashes the second is itself escaped, so a quote
        // after them does end the string.
        escaped = c == '\\' && !escaped;
        if (quoted)
            continue;
        if (c == '{' || c == '[')
            ++depth;
        if (c == '{' || c == '[' || c == ',')
            startLine();
        if (c == ':')
            text += ' ';
    }
    return text;
}

} // namespace

std::string AnalyticsExporter::ExportToJson()
{
    AnalyticsData data;
    for (const auto& describe : Kinds())
        data.events.push_back(describe());
    return Indent(WriteRecord(data));
}
