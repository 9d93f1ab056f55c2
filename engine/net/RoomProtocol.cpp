#include "engine/net/RoomProtocol.h"

const char* ToString(DisconnectCause cause) {
    switch (cause) {
        case DisconnectCause::None:
            return "None";
        case DisconnectCause::ServerUnreachable:
            return "ServerUnreachable";
        case DisconnectCause::VersionRefused:
            return "VersionRefused";
        case DisconnectCause::TimedOut:
            return "TimedOut";
        case DisconnectCause::ServerStopped:
            return "ServerStopped";
        case DisconnectCause::OtherConnection:
            return "OtherConnection";
        case DisconnectCause::TooMuchTraffic:
            return "TooMuchTraffic";
        case DisconnectCause::BadMessages:
            return "BadMessages";
        case DisconnectCause::InBackground:
            return "InBackground";
    }
    return "Unknown";
}
