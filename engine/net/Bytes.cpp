#include "engine/net/Bytes.h"

void ByteWriter::Raw(ByteView v) {
    bytes.insert(bytes.end(), v.begin(), v.end());
}

void ByteWriter::Block(ByteView v) {
    if (v.size() > 0xffff) throw std::length_error("too long to travel: " + std::to_string(v.size()) + " bytes");
    UInt16(uint16_t(v.size()));
    Raw(v);
}

void ByteWriter::Text(std::string_view v) {
    Block({reinterpret_cast<const uint8_t*>(v.data()), v.size()});
}

ByteView ByteReader::Take(size_t count) {
    if (count > rest.size()) throw BadBytes("the data ends early");
    const ByteView taken = rest.first(count);
    rest = rest.subspan(count);
    return taken;
}

std::string_view ByteReader::Text() {
    const ByteView text = Block();
    return {reinterpret_cast<const char*>(text.data()), text.size()};
}
