#pragma once
#include <unordered_map>

#include "servers/gameserver/Json.h"
#include "servers/gameserver/outside/WebClient.h"

// A question that another host must answer before a request is carried out.
struct Question {
    WebPost post;
    double secondsToKeep = 0;          // how long a good answer is kept and reused for the same question
    std::string keyOfGoodAnswer = {};  // only good answers have this key
};

// Asks the verifier and the networks.
class Outside {
public:
    explicit Outside(double secondsToAnswer) : web(secondsToAnswer) {}

    // `done` gets the JSON object that the host answers, or an empty one if the host refuses, is silent or sends anything else. `whose`
    // says for whom this is asked. When too many questions are waiting, whoever has the most of them loses some, and `done` gets an empty
    // object for those.
    void Ask(Question question, double now, std::function<void(Json answer)> done, AskedFor whose = {});

private:
    struct Kept {
        Json answer;
        double until = 0;
    };
    void Keep(const std::string& digest, Kept answer, double now);

    std::mutex mutex;                            // guards the next two
    std::unordered_map<std::string, Kept> kept;  // by the question's digest, because the question holds a secret
    double nextSweep = 0;
    WebClient web;
};
