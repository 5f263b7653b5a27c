#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/image/png.h"

/// Pictures of one size beside each other, in rows from the upper left.
class Sheet {
public:
    /// Of each picture only every `step`th pixel is kept along and across.
    explicit Sheet(int columns, int step = 1) : columns_(columns), step_(step) {}

    void add(const platform::Image& picture) {
        platform::Image& kept = pictures_.emplace_back(picture.width / step_, picture.height / step_);
        for (int y = 0; y < kept.height; ++y)
            for (int x = 0; x < kept.width; ++x) kept.at(x, y) = picture.at(step_ * x, step_ * y);
    }
    bool save(const std::string& file) const {
        if (pictures_.empty()) return false;
        const int count = static_cast<int>(pictures_.size()), columns = std::min(columns_, count);
        const int width = pictures_[0].width, height = pictures_[0].height;
        platform::Image sheet(columns * width, (count + columns - 1) / columns * height);
        for (int i = 0; i < count; ++i)
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < width; ++x)
                    sheet.at(i % columns * width + x, i / columns * height + y) = pictures_[i].at(x, y);
        return platform::writePng(file, sheet);
    }

private:
    int columns_, step_;
    std::vector<platform::Image> pictures_;
};
