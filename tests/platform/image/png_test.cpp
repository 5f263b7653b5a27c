/*
 * Writes a small picture, reads it back, and checks that broken or absent files and unwritable
 * paths are reported as failures.
 */
#include "platform/image/png.h"

#include <gtest/gtest.h>

#include "ownFolder.h"

using platform::Image;

TEST(Png, KeepsEveryPixelAndRefusesWhatIsNoPicture) {
    const OwnFolder folder;
    const std::string path = folder.path / "some.png";
    Image image(3, 2, {10, 20, 30, 40});
    image.at(2, 0) = {255, 0, 0, 255};
    image.at(0, 1) = {0, 0, 255, 0};
    ASSERT_TRUE(platform::writePng(path, image));
    auto read = platform::readPng(path);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->width, 3);
    EXPECT_EQ(read->pixels, image.pixels);

    // Signature and header take 33 bytes, so they are still whole and the file breaks off in what
    // follows.
    std::filesystem::resize_file(path, 40);
    EXPECT_FALSE(platform::readPng(path));
    std::filesystem::remove(path);
    EXPECT_FALSE(platform::readPng(path));
    EXPECT_FALSE(platform::writePng("/no/such/folder/a.png", image));
}
