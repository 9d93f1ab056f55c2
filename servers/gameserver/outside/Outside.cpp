#include "servers/gameserver/outside/Outside.h"

#include "engine/net/Digest.h"

void Outside::Ask(Question question, double now, std::function<void(Json)> done, AskedFor whose) {
    std::string digest = Digest({question.post.url, " ", question.post.body}).substr(0, 32);
    std::unique_lock lock(mutex);
    auto known = kept.find(digest);
    Json answer = known != kept.end() && known->second.until > now ? known->second.answer : Json();
    lock.unlock();
    if (!answer.is_null()) return done(std::move(answer));

    const auto take = [=, this, seconds = question.secondsToKeep, key = question.keyOfGoodAnswer](std::optional<std::string> body) {
        Json answer = ObjectIn(body.value_or(""));
        if (seconds > 0 && answer.contains(key)) Keep(digest, {answer, now + seconds}, now);
        done(std::move(answer));
    };
    web.Post(std::move(question.post), take, std::move(whose));
}

void Outside::Keep(const std::string& digest, Kept answer, double now) {
    std::lock_guard lock(mutex);
    if (now >= nextSweep) {
        std::erase_if(kept, [&](const auto& entry) { return entry.second.until <= now; });
        nextSweep = now + 600;
    }
    kept[digest] = std::move(answer);
}
