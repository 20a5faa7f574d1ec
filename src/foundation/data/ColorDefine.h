// The named colours of the game: the web's names, some of its own, and those of the option menus.
//
//     m_fade->SetValue(ColorDefine::TransparentBlack);
#pragma once

#include "host/base/Color.h"

namespace Fennic::ColorDefine {

/// Creates a colour from channels from 0 to 255. Numbers outside this range are not limited.
constexpr Host::Color Rgba(int red, int green, int blue, int alpha) {
    // A float divisor keeps the fractions: 128 becomes about 0.502 and 255 exactly 1. With whole
    // numbers, every channel from 0 to 254 would become 0. A channel of 510 would give 2, as
    // nothing clamps it.
    constexpr float Full = 255;
    return {static_cast<float>(red) / Full, static_cast<float>(green) / Full, static_cast<float>(blue) / Full,
            static_cast<float>(alpha) / Full};
}
// An alpha of 255 divides to exactly 1, so colours made this way are fully opaque.
constexpr Host::Color Rgb(int red, int green, int blue) {
    return Rgba(red, green, blue, 255);
}

// Has the channels of `Black` and differs only in alpha. A fade between the two changes nothing
// but the opacity, whereas one that starts at `TransparentWhite` would pass through grey.
inline constexpr Host::Color TransparentBlack = Rgba(0, 0, 0, 0);
// The counterpart for fades to and from `White`: the channels stay at 255 while the alpha is 0.
inline constexpr Host::Color TransparentWhite = Rgba(255, 255, 255, 0);

// Full white glares in a headset.
inline constexpr Host::Color TransparentSafeWhite = Rgba(210, 210, 210, 0);
// Each channel is 210 / 255, about 0.82. Keep the channels equal to those of
// `TransparentSafeWhite`, or a fade between the two would shift in brightness as well as in
// opacity.
inline constexpr Host::Color SafeWhite = Rgb(210, 210, 210);

// From here to `Black` the three channels of each colour are equal, which makes them neutral
// greys, and they fall from one line to the next.
inline constexpr Host::Color White = Rgb(255, 255, 255);
inline constexpr Host::Color Whitesmoke = Rgb(245, 245, 245);
inline constexpr Host::Color Gainsboro = Rgb(220, 220, 220);
// The only name here spelled with "grey"; the others, such as `Darkgray` and `Slategray`, use
// "gray".
inline constexpr Host::Color Lightgrey = Rgb(211, 211, 211);
inline constexpr Host::Color Silver = Rgb(192, 192, 192);
// Lighter than `Gray` in spite of its name, as on the web: 169 against 128. Do not pick a darker
// shade by the prefix alone.
inline constexpr Host::Color Darkgray = Rgb(169, 169, 169);
// 128 / 255 is about 0.502, so this is not exactly the half that a colour built from 0.5 would
// have.
inline constexpr Host::Color Gray = Rgb(128, 128, 128);
inline constexpr Host::Color Dimgray = Rgb(105, 105, 105);
inline constexpr Host::Color Black = Rgb(0, 0, 0);
inline constexpr Host::Color Red = Rgb(255, 0, 0);
inline constexpr Host::Color Orangered = Rgb(255, 69, 0);
inline constexpr Host::Color Tomato = Rgb(255, 99, 71);
inline constexpr Host::Color Coral = Rgb(255, 127, 80);
inline constexpr Host::Color Salmon = Rgb(250, 128, 114);
inline constexpr Host::Color Lightsalmon = Rgb(255, 160, 122);
inline constexpr Host::Color Darksalmon = Rgb(233, 150, 122);
inline constexpr Host::Color Peru = Rgb(205, 133, 63);
inline constexpr Host::Color Saddlebrown = Rgb(139, 69, 19);
inline constexpr Host::Color Sienna = Rgb(160, 82, 45);
inline constexpr Host::Color Chocolate = Rgb(210, 105, 30);
inline constexpr Host::Color Sandybrown = Rgb(244, 164, 96);
inline constexpr Host::Color Darkred = Rgb(139, 0, 0);
// Darker than `Darkred`, with a red of 128 against 139.
inline constexpr Host::Color Maroon = Rgb(128, 0, 0);
inline constexpr Host::Color Brown = Rgb(165, 42, 42);
inline constexpr Host::Color Firebrick = Rgb(178, 34, 34);
// Darker than the web's colour of this name, which is 220, 20, 60. A value copied from a web
// palette will not match it.
inline constexpr Host::Color Crimson = Rgb(188, 6, 12);
inline constexpr Host::Color Indianred = Rgb(205, 92, 92);
inline constexpr Host::Color Lightcoral = Rgb(240, 128, 128);
inline constexpr Host::Color Rosybrown = Rgb(188, 143, 143);
inline constexpr Host::Color Palevioletred = Rgb(219, 112, 147);
inline constexpr Host::Color Deeppink = Rgb(255, 20, 147);
inline constexpr Host::Color Hotpink = Rgb(255, 105, 180);
// Slightly stronger than `Pink`, not paler: its green and blue are 182 and 193, against 192 and
// 203 there.
inline constexpr Host::Color Lightpink = Rgb(255, 182, 193);
inline constexpr Host::Color Pink = Rgb(255, 192, 203);
inline constexpr Host::Color Mistyrose = Rgb(255, 228, 225);
inline constexpr Host::Color Linen = Rgb(250, 240, 230);
inline constexpr Host::Color Seashell = Rgb(255, 245, 238);
inline constexpr Host::Color Lavenderblush = Rgb(255, 240, 245);
inline constexpr Host::Color Snow = Rgb(255, 250, 250);
inline constexpr Host::Color Yellow = Rgb(255, 255, 0);
inline constexpr Host::Color Gold = Rgb(255, 215, 0);
inline constexpr Host::Color Orange = Rgb(255, 165, 0);
inline constexpr Host::Color Darkorange = Rgb(255, 140, 0);
inline constexpr Host::Color Goldenrod = Rgb(218, 165, 32);
inline constexpr Host::Color Darkgoldenrod = Rgb(184, 134, 11);
inline constexpr Host::Color Darkkhaki = Rgb(189, 183, 107);
inline constexpr Host::Color Burlywood = Rgb(222, 184, 135);
inline constexpr Host::Color Tan = Rgb(210, 180, 140);
inline constexpr Host::Color Khaki = Rgb(240, 230, 140);
inline constexpr Host::Color Peachpuff = Rgb(255, 218, 185);
inline constexpr Host::Color Navajowhite = Rgb(255, 222, 173);
inline constexpr Host::Color Palegoldenrod = Rgb(238, 232, 170);
inline constexpr Host::Color Moccasin = Rgb(255, 228, 181);
inline constexpr Host::Color Wheat = Rgb(245, 222, 179);
inline constexpr Host::Color Bisque = Rgb(255, 228, 196);
inline constexpr Host::Color Blanchedalmond = Rgb(255, 235, 205);
inline constexpr Host::Color Papayawhip = Rgb(255, 239, 213);
inline constexpr Host::Color Cornsilk = Rgb(255, 248, 220);
inline constexpr Host::Color Lightyellow = Rgb(255, 255, 224);
inline constexpr Host::Color Lightgoldenrodyellow = Rgb(250, 250, 210);
inline constexpr Host::Color Lemonchiffon = Rgb(255, 250, 205);
inline constexpr Host::Color Antiquewhite = Rgb(250, 235, 215);
inline constexpr Host::Color Beige = Rgb(245, 245, 220);
inline constexpr Host::Color Oldlace = Rgb(253, 245, 230);
inline constexpr Host::Color Ivory = Rgb(255, 255, 240);
inline constexpr Host::Color Floralwhite = Rgb(255, 250, 240);
inline constexpr Host::Color Greenyellow = Rgb(173, 255, 47);
inline constexpr Host::Color Yellowgreen = Rgb(154, 205, 50);
inline constexpr Host::Color Olive = Rgb(128, 128, 0);
inline constexpr Host::Color Darkolivegreen = Rgb(85, 107, 47);
inline constexpr Host::Color Olivedrab = Rgb(107, 142, 35);
inline constexpr Host::Color Chartreuse = Rgb(127, 255, 0);
inline constexpr Host::Color Lawngreen = Rgb(124, 252, 0);
// This is the full green, with a channel of 255. `Green` follows the web's naming and has only
// 128, so code that needs the pure primary has to use this one.
inline constexpr Host::Color Lime = Rgb(0, 255, 0);
inline constexpr Host::Color Limegreen = Rgb(50, 205, 50);
inline constexpr Host::Color Forestgreen = Rgb(34, 139, 34);
// About half as bright in its channel as `Lime`: 128 / 255 is about 0.502.
inline constexpr Host::Color Green = Rgb(0, 128, 0);
inline constexpr Host::Color Darkgreen = Rgb(0, 100, 0);
inline constexpr Host::Color Seagreen = Rgb(46, 139, 87);
inline constexpr Host::Color Mediumseagreen = Rgb(60, 179, 113);
// Lighter than `Seagreen` in every channel: 143, 188, 143 against 46, 139, 87.
inline constexpr Host::Color Darkseagreen = Rgb(143, 188, 143);
inline constexpr Host::Color Lightgreen = Rgb(144, 238, 144);
inline constexpr Host::Color Palegreen = Rgb(152, 251, 152);
inline constexpr Host::Color Springgreen = Rgb(0, 255, 127);
inline constexpr Host::Color Mediumspringgreen = Rgb(0, 250, 154);
inline constexpr Host::Color Honeydew = Rgb(240, 255, 240);
inline constexpr Host::Color Mintcream = Rgb(245, 255, 250);
inline constexpr Host::Color Azure = Rgb(240, 255, 255);
inline constexpr Host::Color Lightcyan = Rgb(224, 255, 255);
inline constexpr Host::Color Aliceblue = Rgb(240, 248, 255);
inline constexpr Host::Color Darkslategray = Rgb(47, 79, 79);
// `Darkslategray` with its green lowered from 79 to 47, which leaves blue as the strongest
// channel.
inline constexpr Host::Color Darkslatenavy = Rgb(47, 47, 79);
inline constexpr Host::Color Darkslatered = Rgb(147, 47, 47);
inline constexpr Host::Color Steelblue = Rgb(70, 130, 180);
inline constexpr Host::Color Mediumaquamarine = Rgb(102, 205, 170);
inline constexpr Host::Color Aquamarine = Rgb(127, 255, 212);
inline constexpr Host::Color Mediumturquoise = Rgb(72, 209, 204);
inline constexpr Host::Color Turquoise = Rgb(64, 224, 208);
inline constexpr Host::Color Lightseagreen = Rgb(32, 178, 170);
inline constexpr Host::Color Darkcyan = Rgb(0, 139, 139);
inline constexpr Host::Color Teal = Rgb(0, 128, 128);
inline constexpr Host::Color Cadetblue = Rgb(95, 158, 160);
inline constexpr Host::Color Darkturquoise = Rgb(0, 206, 209);
// Equal to `Cyan` in every channel, as on the web. A comparison of colours cannot tell the two
// names apart, and a change to one should be made to both.
inline constexpr Host::Color Aqua = Rgb(0, 255, 255);
inline constexpr Host::Color Cyan = Rgb(0, 255, 255);
inline constexpr Host::Color Lightblue = Rgb(173, 216, 230);
inline constexpr Host::Color Powderblue = Rgb(176, 224, 230);
inline constexpr Host::Color Paleturquoise = Rgb(175, 238, 238);
inline constexpr Host::Color Skyblue = Rgb(135, 206, 235);
// Differs from `Skyblue` only in its blue, 250 against 235.
inline constexpr Host::Color Lightskyblue = Rgb(135, 206, 250);
inline constexpr Host::Color Deepskyblue = Rgb(0, 191, 255);
inline constexpr Host::Color Dodgerblue = Rgb(30, 144, 255);
inline constexpr Host::Color Ghostwhite = Rgb(248, 248, 255);
inline constexpr Host::Color Lavender = Rgb(230, 230, 250);
inline constexpr Host::Color Lightsteelblue = Rgb(176, 196, 222);
inline constexpr Host::Color Slategray = Rgb(112, 128, 144);
inline constexpr Host::Color Lightslategray = Rgb(119, 136, 153);
inline constexpr Host::Color Indigo = Rgb(75, 0, 130);
inline constexpr Host::Color Darkslateblue = Rgb(72, 61, 139);
inline constexpr Host::Color Midnightblue = Rgb(25, 25, 112);
// The darkest of the pure blues here, with 128 against 139 in `Darkblue`, 205 in `Mediumblue` and
// 255 in `Blue`.
inline constexpr Host::Color Navy = Rgb(0, 0, 128);
inline constexpr Host::Color Darkblue = Rgb(0, 0, 139);
inline constexpr Host::Color Slateblue = Rgb(106, 90, 205);
inline constexpr Host::Color Mediumslateblue = Rgb(123, 104, 238);
inline constexpr Host::Color Cornflowerblue = Rgb(100, 149, 237);
inline constexpr Host::Color Royalblue = Rgb(65, 105, 225);
inline constexpr Host::Color Mediumblue = Rgb(0, 0, 205);
inline constexpr Host::Color Blue = Rgb(0, 0, 255);
inline constexpr Host::Color Thistle = Rgb(216, 191, 216);
inline constexpr Host::Color Plum = Rgb(221, 160, 221);
inline constexpr Host::Color Orchid = Rgb(218, 112, 214);
inline constexpr Host::Color Violet = Rgb(238, 130, 238);
// The same value as `Magenta`, so these two names are interchangeable as well.
inline constexpr Host::Color Fuchsia = Rgb(255, 0, 255);
inline constexpr Host::Color Magenta = Rgb(255, 0, 255);
inline constexpr Host::Color Mediumpurple = Rgb(147, 112, 219);
inline constexpr Host::Color Mediumorchid = Rgb(186, 85, 211);
inline constexpr Host::Color Darkorchid = Rgb(153, 50, 204);
inline constexpr Host::Color Blueviolet = Rgb(138, 43, 226);
inline constexpr Host::Color Darkviolet = Rgb(148, 0, 211);
// `Magenta` at about half strength. `Darkmagenta` is slightly brighter, with 139 in place of 128.
inline constexpr Host::Color Purple = Rgb(128, 0, 128);
inline constexpr Host::Color Darkmagenta = Rgb(139, 0, 139);
inline constexpr Host::Color Mediumvioletred = Rgb(199, 21, 133);
// A dark grey rather than a true black: each channel is 50 / 255, about 0.2.
inline constexpr Host::Color Midnightblack = Rgb(50, 50, 50);
inline constexpr Host::Color Midnightgray = Rgb(75, 75, 75);

// ---- The widgets of the option menus ----

inline constexpr int NOT_INTERACTABLE_COMMON_ALPHA = 30;

// The alpha of 0 makes this fill invisible, but its channels still count in a blend: towards the
// white of the selected image, it starts from dark blue.
inline constexpr Host::Color OPTION_INTERACTABLE_NORMAL_IMAGE_COLOR = Rgba(8, 8, 36, 0);
inline constexpr Host::Color OPTION_INTERACTABLE_SELECT_IMAGE_COLOR = Rgb(255, 255, 255);
inline constexpr Host::Color OPTION_INTERACTABLE_NORMAL_TEXT_COLOR = Rgb(191, 158, 95);
// The same 8, 8, 36 as the unselected image, here opaque, so that the text stands out against the
// white of the selected one.
inline constexpr Host::Color OPTION_INTERACTABLE_SELECT_TEXT_COLOR = Rgb(8, 8, 36);
// The shared alpha of 30 becomes 30 / 255, about 0.12. Unlike its interactable counterpart, whose
// alpha is 0, this fill is therefore faintly visible.
inline constexpr Host::Color OPTION_NOT_INTERACTABLE_NORMAL_IMAGE_COLOR = Rgba(8, 8, 36, NOT_INTERACTABLE_COMMON_ALPHA);
// Keeps the channels of the interactable colour and lowers only the alpha, so a change to that
// colour has to be repeated here.
inline constexpr Host::Color OPTION_NOT_INTERACTABLE_SELECT_IMAGE_COLOR =
    Rgba(255, 255, 255, NOT_INTERACTABLE_COMMON_ALPHA);
// The gold of the interactable text at an alpha of about 0.12; what lies behind it makes up most
// of the visible colour.
inline constexpr Host::Color OPTION_NOT_INTERACTABLE_NORMAL_TEXT_COLOR =
    Rgba(191, 158, 95, NOT_INTERACTABLE_COMMON_ALPHA);
inline constexpr Host::Color OPTION_NOT_INTERACTABLE_SELECT_TEXT_COLOR = Rgba(8, 8, 36, NOT_INTERACTABLE_COMMON_ALPHA);
// Dimmed through its channels and not its alpha: 107, 90, 54 is about 0.56 times 191, 158, 95. It
// stays opaque, so a change to the shared alpha does not affect it.
inline constexpr Host::Color OPTION_NOT_INTERACTABLE_NORMAL_SLIDER_COLOR = Rgb(107, 90, 54);
inline constexpr Host::Color OPTION_SLIDER_HOVERED_IMAGE_COLOR = Rgb(189, 158, 95);

}  // namespace Fennic::ColorDefine

namespace Fennic::ColorExtension {

// Takes alpha on the colour's own scale, where 1 is opaque, and not from 0 to 255 as `Rgba` does:
// half transparent is 0.5 here and about 128 there.
constexpr Host::Color WithAlpha(const Host::Color& color, float alpha) {
    return color.WithAlpha(alpha);
}

}  // namespace Fennic::ColorExtension
