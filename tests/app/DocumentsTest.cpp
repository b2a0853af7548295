/*
 * Reads the project's Markdown pages and tries what they say: links must lead to something that
 * exists, JSON examples must load and instantiate without a complaint, and indented scripts must
 * play through in the built game. Pages gathers the files, ForEach cuts pieces out of a page by a
 * pattern, and each test brings its own pattern and check.
 */
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/app/Play.h"
#include "tests/Complaints.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

// The project's own pages: what they say must be so.
std::vector<std::filesystem::path> Pages()
{
    // The empty room is the project's folder itself. Folders inside a room aren't searched, and a
    // room that is missing throws.
    const std::filesystem::path project = Resources::Folder().parent_path();
    std::vector<std::filesystem::path> pages;
    for (const char* const room : {"", "minigames", "kit", "ads"})
        for (const auto& file : std::filesystem::directory_iterator(project / room))
            if (file.path().extension() == ".md")
                pages.push_back(file.path());
    return pages;
}

// Calls back with the first group of each match.
void ForEach(const std::string& text, const char* pattern, const auto& use)
{
    const std::regex expression(pattern, std::regex::ECMAScript | std::regex::multiline);
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match)
        use((*match)[1].str());
}

} // namespace

TEST(Documents, LinkToWhatIsThere)
{
    // The pattern allows no colon and cuts off an anchor: web addresses are passed over, and
    // "](kit/a.md#use)" gives "kit/a.md", which is looked up from the folder of its page.
    for (const auto& page : Pages())
        ForEach(Read(page), R"re(\]\(([^)#:]+)(#[^)]*)?\))re", [&](const std::string& link) {
            EXPECT_TRUE(std::filesystem::exists(page.parent_path() / link)) << page << " links to " << link;
        });
}

TEST(Documents, ShowTemplatesThatLoad)
{
    ListAllComponents();
    for (const auto& page : Pages())
        ForEach(Read(page), R"re(```json\n([^`]*"(?:components|template)"[^`]*)```)re",
                [&](const std::string& example) {
                    // New for each example, so that no example is blamed for the complaints of
                    // another.
                    const Complaints complaints;
                    const World world;
                    const auto shown = Template::FromText(example, "an example");
                    shown->Instantiate();
                    EXPECT_TRUE(complaints.empty() && shown->Mistakes().empty()) << page << "\n" << example;
                });
}

// A block whose first word begins a script's line is a script.
TEST(Documents, ShowScriptsThatComeTrue)
{
    const std::set<std::string> beginnings{"class",  "film", "give", "language", "press", "publish",
                                           "screen", "show", "tap",  "wait",     "world", "teach"};
    for (const auto& page : Pages())
        ForEach(Read(page), R"re((?:^|\n\n)((?:    [^\n]*\n)+))re", [&](const std::string& block) {
            // Skips the indent of four and takes the word up to a space or the line's end: in "
            // tap Play" the space is found at 7, and 7 - 4 letters give "tap".
            if (!beginnings.contains(block.substr(4, block.find_first_of(" \n", 4) - 4)))
                return;
            const Outcome run = Play(block);
            EXPECT_EQ(run.exitCode, 0) << page << "\n" << block << run.log;
        });
}
