#pragma once

#include <functional>
#include <string>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Shared.h"

// How the pixels of a texture are read.
struct Sampling {
    bool smooth = true;
    bool repeats = false;
    bool mipmaps = false;        // smaller copies, for what is seen small or at a slant
    bool premultiplied = false;  // its colours come multiplied by alpha already
};

// A picture to draw with. It reaches the graphics chip when it is first drawn, so one can be made without a window.
class Texture {
public:
    using Source = std::function<Image()>;  // asked at first use and again after Unload

    std::string name;

    Texture(std::string name, Image image, Sampling sampling = {});  // an empty image gives the stand-in
    Texture(std::string name, Source source, Sampling sampling = {});
    ~Texture();
    Texture(const Texture&) = delete;

    static const Texture& White();                         // one white pixel, for what has only a colour
    static Shared<Texture> Load(const std::string& name);  // a PNG or JPEG of the content, or one of PaintedPictures

    int Width() const;
    int Height() const;

    void Write(int x, int y, const Image& block);  // what lies outside is left out
    void Replace(Image image);
    void Unload();  // frees its memory. With a source it comes back at next use, else it stays empty and draws nothing

    unsigned Handle() const;  // for the renderer: the chip's name of the texture, which is up to date after this call

    // Spare: nothing calls these.
    bool Damaged() const;  // shows the stand-in

private:
    void Fetch() const;  // the image, if it isn't there
    void Take(Image taken) const;
    void Send() const;

    Source source;
    Sampling sampling;
    mutable Image image;  // gone once it is sent, where the source can give it again
    mutable int width = 0, height = 0;
    mutable bool loaded = false, damaged = false;
    mutable int changedFrom = 0, changedTo = 0;  // rows that the graphics chip doesn't have yet
    mutable unsigned handle = 0;
    mutable int context = 0;  // Gl::context when the handle was made
};
