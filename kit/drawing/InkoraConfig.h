#pragma once

#include "boot/GenericConfig.h"

// How drawing and guessing go together, in Configs/InkoraConfig.json if a game has one.
struct InkoraConfig {
    int defaultNumResultsToCheck = 2; // of a recogniser's guesses, so many count
    int minNumResultsToCheck = 2;
    int maxNumResultsToCheck = 5;
    int increaseDifficultyEveryXLvls = 5;
    float increaseDynamicGuessTime = 2000; // milliseconds of drawing after which one more counts
    BOOST_DESCRIBE_CLASS(InkoraConfig, (),
                         (defaultNumResultsToCheck, minNumResultsToCheck, maxNumResultsToCheck,
                          increaseDifficultyEveryXLvls, increaseDynamicGuessTime),
                         (), ())

    static const InkoraConfig& Instance()
    {
        static const InkoraConfig s_usual;
        const InkoraConfig* const config = GenericConfig<InkoraConfig>::Instance();
        return config ? *config : s_usual;
    }
};
