#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;
using ByteView = std::span<const uint8_t>;

// Thrown when received bytes are malformed. Whoever reads them then drops the message, or the connection.
struct BadBytes : std::runtime_error {
    using runtime_error::runtime_error;
};

// Appends to a buffer. Numbers are little-endian unless the name says otherwise.
class ByteWriter {
public:
    explicit ByteWriter(Bytes& bytes) : bytes(bytes) {}

    void Byte(uint8_t v) { bytes.push_back(v); }
    void Bool(bool v) { bytes.push_back(v); }
    void Int16(int16_t v) { Little(v); }
    void UInt16(uint16_t v) { Little(v); }
    void Int32(int32_t v) { Little(v); }
    void UInt32(uint32_t v) { Little(v); }
    void Float(float v) { Little(v); }
    void Double(double v) { Little(v); }
    void Int32BigEndian(int32_t v) { Big(v); }
    void FloatBigEndian(float v) { Big(v); }

    void Raw(ByteView v);
    void Block(ByteView v);         // prefixed with its length in two bytes; at most 65,535 bytes
    void Text(std::string_view v);  // in the same form as a block

private:
    template <class T>
    void Little(T v) {
        const size_t at = bytes.size();
        bytes.resize(at + sizeof v);
        std::memcpy(&bytes[at], &v, sizeof v);  // all supported machines are little-endian
    }
    template <class T>
    void Big(T v) {
        uint8_t raw[sizeof v];
        std::memcpy(raw, &v, sizeof v);
        for (size_t i = sizeof v; i-- > 0;) bytes.push_back(raw[i]);
    }

    Bytes& bytes;
};

// Reads from the front; throws BadBytes at the end of the data.
class ByteReader {
public:
    explicit ByteReader(ByteView bytes) : rest(bytes) {}

    uint8_t Byte() { return Take(1)[0]; }
    bool Bool() { return Byte() != 0; }
    int16_t Int16() { return Little<int16_t>(); }
    uint16_t UInt16() { return Little<uint16_t>(); }
    int32_t Int32() { return Little<int32_t>(); }
    uint32_t UInt32() { return Little<uint32_t>(); }
    float Float() { return Little<float>(); }
    double Double() { return Little<double>(); }
    int32_t Int32BigEndian() { return Big<int32_t>(); }
    float FloatBigEndian() { return Big<float>(); }

    ByteView Take(size_t count);
    ByteView Block() { return Take(UInt16()); }
    std::string_view Text();

    ByteView Rest() const { return rest; }
    bool AtEnd() const { return rest.empty(); }

private:
    template <class T>
    T Little() {
        T v;
        std::memcpy(&v, Take(sizeof v).data(), sizeof v);
        return v;
    }
    template <class T>
    T Big() {
        const ByteView from = Take(sizeof(T));
        uint8_t raw[sizeof(T)];
        for (size_t i = 0; i < sizeof(T); ++i) raw[i] = from[sizeof(T) - 1 - i];
        T v;
        std::memcpy(&v, raw, sizeof v);
        return v;
    }

    ByteView rest;
};
