#pragma once

#include <string>

#include "engine/base/Random.h"
#include "tools/sounds/Signal.h"

// The sounds of a fight are made of layers. Each layer has a name, one or more tones in hertz, and some values.
// "900>300" changes from the first tone to the second; for= is the length in seconds, at= one or more times at which
// the layer is played, for example at=0,0.2.
//
//     body 260>140 for=0.07            a tone that fades, for blows
//     crack 900 for=0.1 wide=1         noise around a tone, which fades; wide=2 takes in more tones
//     ring 2100 3400 5000 for=0.28     tones that fade together: metal, glass, wood
//     rush 260>1900 for=0.36           noise that grows and breaks off: swings, gathering magic
//     hum 73 77 for=0.5                deep tones that grow and break off
//     crackle 1800 for=0.5 rate=45     45 small cracks per second in no order: fire, rubble
//     drops 380>1500 for=0.5 rate=34   34 small tones per second in no order, each of which rises: water
//     air 300>900 for=12 wide=1        noise that comes and goes; a loop of the same length repeats it without a gap
//     voice 128>105 for=0.24 vowels=a>u size=1 breath=0.2    a shout; size= makes it deeper, breath= hoarser
bool isLayer(const std::string& name);
Samples playLayer(const std::string& name, const std::string& text, float pitch, engine::Random& random);
