// The numbers that designers tune.
#pragma once
#include "foundation/SingletonScriptable.h"

namespace quillow {

// Points for what leaves the board.
struct Score {
    int normalBlock = 10;
    int smallSinker = 2500;
    int chocoball = 500;
    int bubble = 500;
    int cagearound = 10;

    void Describe(Fields& fields)
    {
        fields("normalBlock", normalBlock);
        fields("smallSinker", smallSinker);
        fields("chocoball", chocoball);
        fields("bubble", bubble);
        fields("cagearound", cagearound);
    }
};

struct GeneralValues {
    float blockLimitTimeNormal = 0.45f;    // Seconds after which a falling block gets no faster.
    float blockGravityScaleNormal = 1.2f;  // How strongly blocks fall.

    void Describe(Fields& fields)
    {
        fields("blockLimitTimeNormal", blockLimitTimeNormal);
        fields("blockGravityScaleNormal", blockGravityScaleNormal);
    }
};

struct DudeDadovConstant : SingletonScriptable<DudeDadovConstant> {
    static constexpr auto path = "DudeDadovConstant";

    Score score;
    GeneralValues generalValues;

    void Describe(Fields& fields)
    {
        fields("score", score);
        fields("generalValues", generalValues);
    }
};

}  // namespace quillow
