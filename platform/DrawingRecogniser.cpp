/*
 * Ignores the strokes and makes guesses of the names that OutsideWorld lists, each half as likely
 * as the one before: three names get 0.5, 0.25 and 0.125.
 */
#include "platform/DrawingRecogniser.h"

#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

void DesktopDrawingRecogniser::Guess(const std::string&, Callback<const std::string&> answer)
{
    boost::json::array guesses;
    double likelihood = 1;
    for (const std::string& name : OutsideWorld::Now().drawings.lookLike)
        guesses.push_back({{"name", name}, {"prob", likelihood /= 2}});
    if (!guesses.empty())
        AnswerLater([answer, text = boost::json::serialize(guesses)] { answer(text); });
}
