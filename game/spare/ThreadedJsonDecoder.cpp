/*
 * Parses text in the background while a coroutine on a lasting object waits for the result and
 * passes it to the callback.
 */
#include "game/spare/ThreadedJsonDecoder.h"

#include "engine/base/BackgroundWork.h"
#include "engine/objects/SceneObject.h"

namespace Http {
void ThreadedJsonDecoder::Decode(std::string json, Callback callback) {
    // Adding the component must run WhenWoken, which sets `instance` for the next line.
    if (!instance) SceneObject::Create("ThreadedJsonDecoder")->Add<ThreadedJsonDecoder>();
    instance->Run(instance->Decoding(std::move(json), std::move(callback)));
}

void ThreadedJsonDecoder::WhenWoken() {
    instance = this;
    object.KeepAcrossScenes();
}

Routine ThreadedJsonDecoder::Decoding(std::string json, Callback callback) {
    BackgroundWork<Json> parsing([json = std::move(json)](auto&) { return ParseJson(json); });
    // Even short text takes at least a tenth of a second.
    do co_await Seconds(0.1);
    while (!parsing.Done());

    Json data;
    std::string error;
    try {
        data = parsing.Take();
    } catch (const std::exception& complaint) {
        // `data` stays null here.
        error = complaint.what();
    }
    callback(data, error);
}
}
