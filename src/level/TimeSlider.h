#pragma once

#include <array>

// The time of a minigame, as a slider that falls from 1 to 0 and takes a star at each of three marks.
class TimeSlider {
public:
    TimeSlider() = default;

    // Both lists are for stars 1 to 3. The slider is at the third mark and at the second after their seconds, and at 0
    // after those of star 1, whose mark it passes on the way.
    TimeSlider(std::array<float, 3> marks, std::array<int, 3> seconds) : _marks(marks), _seconds(seconds) {}

    void Run(float seconds);
    void Lower(float share);

    float Value() const { return _value; }
    int Stars() const;  // that are still held

private:
    std::array<float, 3> _marks = {};
    std::array<int, 3> _seconds = {};
    float _value = 1;
};
