#include "engine/base/Names.h"
#include <gtest/gtest.h>

using namespace engine;

namespace Zoo {
namespace {
NAMED_ENUM(Size, Tiny = -1, Small, Large = 10, Huge, );
template <class> struct Cage {};
}
}

TEST(Names, FollowTheDeclaration) {
    EXPECT_EQ(NameOf(Zoo::Size::Small), "Small");
    EXPECT_EQ(NameOf(Zoo::Size(5)), "5");
    EXPECT_EQ(FromName<Zoo::Size>("Huge"), Zoo::Size::Huge);
    EXPECT_EQ(FromName<Zoo::Size>("Enormous"), std::nullopt);
    EXPECT_EQ(FullNameOf(typeid(Zoo::Size)), "Zoo::Size");
    EXPECT_EQ(NameOf(typeid(Zoo::Cage<Zoo::Size>)), "Cage<Zoo::Size>");
}
