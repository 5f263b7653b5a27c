#include <cstdlib>

#include "onlineFixture.h"
#include "platform/network/networkView.h"

using namespace platform;

namespace {

/// How many messages are made up. For a long search, say FUZZ_ROUNDS=100000000 and wait.
int rounds() {
    const char* given = std::getenv("FUZZ_ROUNDS");
    return given ? std::atoi(given) : 20'000;
}

/// Makes up messages: each field holds something that its type allows, and often something that others use too.
class Inventor {
public:
    Random random{11};

    template <class Language>
    Language message() {
        Language made;
        holdNumber(made, static_cast<size_t>(random.range(0, std::variant_size_v<Language>)), *this);
        return made;
    }
    /// A message with a few wrong bytes, too few or too many of them.
    Bytes spoilt(Bytes bytes) {
        for (int i = random.range(0, 4); i > 0 && !bytes.empty(); --i) {
            const auto place = bytes.begin() + random.range(0, static_cast<int>(bytes.size()));
            switch (random.range(0, 4)) {
                case 0:
                    *place = static_cast<uint8_t>(random.next());
                    break;
                case 1:
                    *place ^= static_cast<uint8_t>(1 << random.range(0, 8));
                    break;
                case 2:
                    bytes.erase(place, bytes.end());
                    break;
                default:
                    bytes.insert(place, static_cast<size_t>(random.range(1, 9)), random.range(0, 2) ? 0xFF : 0);
            }
        }
        return bytes;
    }

    template <class... T>
    void operator()(T&... fields) {
        (invent(fields), ...);
    }

private:
    void invent(bool& value) { value = random.range(0, 2); }
    void invent(int& value) {
        const int usual[] = {0, 1, 2, 3, 1000, 1001, 2000, 3002, -1, 1 << 30};
        value = random.range(0, 4) ? usual[random.range(0, std::size(usual))] : static_cast<int>(random.next());
    }
    void invent(float& value) { value = random.range(-1e6f, 1e6f); }
    void invent(double& value) { value = random.range(-1e6f, 1e6f); }
    void invent(std::string& text) {
        const char* usual[] = {"", "7", "lorry", "match", "honk", "10000001", "10000002", "test"};
        text = random.range(0, 8) ? usual[random.range(0, std::size(usual))]
                                  : std::string(static_cast<size_t>(random.range(0, 1025)), 'x');
    }
    void invent(vec3& v) { (*this)(v.x, v.y, v.z); }
    void invent(quat& q) { (*this)(q.x, q.y, q.z, q.w); }
    void invent(Value& value) {
        holdNumber(value, static_cast<size_t>(random.range(0, std::variant_size_v<Value>)), [this](auto& held) {
            if constexpr (!std::is_same_v<std::decay_t<decltype(held)>, std::monostate>) invent(held);
        });
    }
    template <size_t size>
    void invent(std::array<uint8_t, size>& block) {
        for (uint8_t& byte : block) byte = static_cast<uint8_t>(random.next());
    }
    void invent(Bytes& bytes) { bytes.resize(static_cast<size_t>(random.range(0, 40))); }
    template <class T>
    void invent(std::vector<T>& list) {
        list.resize(static_cast<size_t>(random.range(0, 5)));
        for (T& entry : list) invent(entry);
    }
    template <class T>
    void invent(std::map<std::string, T>& table) {
        for (int i = random.range(0, 4); i > 0; --i) invent(table[std::to_string(i)]);
    }
    template <class T>
    requires std::is_enum_v<T>
    void invent(T& value) { value = static_cast<T>(random.range(0, static_cast<int>(T::count))); }
    template <HasFields T>
    void invent(T& message) {
        message.fields(*this);
    }
};

template <class Language>
void decodeInventions() {
    Inventor inventor;
    for (int i = 0; i < rounds(); ++i) {
        const Language made = inventor.message<Language>();
        const Bytes sent = encode(made);
        const auto arrived = decode<Language>(sent);
        ASSERT_TRUE(arrived) << "message " << made.index();
        ASSERT_EQ(encode(*arrived), sent) << "message " << made.index();
        if (const auto strange = decode<Language>(inventor.spoilt(sent))) {
            ASSERT_TRUE(decode<Language>(encode(*strange))) << "what was read once can be read again";
        }
    }
}

class Lorry : public Component {
public:
    void onCreate() override {
        get<NetworkView>()->takes("honk", MaySend::anyone, *this, &Lorry::honk, Within{0, 8});
        get<NetworkView>()->readPose = [](MessageReader& pose) {
            vec3 place;
            pose(place);
        };
    }
    void honk(const RoomPlayer&, const std::string&) {}
};

/// Answers every call, and says whatever comes into its mind.
class MadService : public Carrier {
public:
    int said = 0;

    std::unique_ptr<Line> dial(const std::string&) override { return std::make_unique<MadLine>(*this); }
    double now() const override { return now_; }

private:
    class MadLine : public Line {
    public:
        explicit MadLine(MadService& service) : service_(service) {}
        State state() const override { return isOver_ ? State::ended : State::open; }
        void send(const Bytes& message, wire::Delivery) override { seal_.close(message); }
        std::optional<Message> receive() override {
            Inventor& inventor = service_.inventor_;
            service_.now_ += 0.001;
            if (!std::exchange(hasBegun_, true)) return Message{seal_.half()};
            if (isOver_ || inventor.random.range(0, 10) == 0) return {};
            isOver_ = inventor.random.range(0, 1000) == 0;
            ++service_.said;
            const Bytes notice = encode(inventor.message<wire::Notice>());
            const Bytes sealed =
                seal_.wrap(inventor.random.range(0, 8) ? notice : inventor.spoilt(notice), wire::Delivery::ordered);
            return Message{inventor.random.range(0, 100) ? sealed : inventor.spoilt(sealed)};
        }

    private:
        MadService& service_;
        Seal seal_{Seal::End::service};
        bool hasBegun_ = false, isOver_ = false;
    };

    Inventor inventor_;
    double now_ = 0;  // s
};

class FuzzTest : public OnlineTest {
protected:
    void fill(Engine& game) override {
        game.log.printFrom = static_cast<Log::Level>(99);
        game.resources.add("lorry", [](SceneObject& root) { root.add<Lorry>(); });
        game.scene.define("match", [](Scene&) {});
        game.network.rooms.matchScenes = {"match"};
        game.network.rooms.playersObjects = game.network.rooms.roomsObjects = {{"lorry"}};
        game.scene.load("match");
    }
};

}  // namespace

TEST(Fuzz, DecodesWhateverComes) {
    decodeInventions<wire::Request>();
    decodeInventions<wire::Notice>();
}

/// A game that means harm, in a room with others: the service goes on, and so do they.
TEST_F(FuzzTest, TheServiceBearsAnyGame) {
    Inventor inventor;
    host.log.printFrom = static_cast<Log::Level>(99);
    meet(2);
    std::unique_ptr<SealedLine> line;
    for (int i = 0; i < rounds() / 4; ++i) {
        if (!line || line->state() == Line::State::ended) {
            ++host.caller;  // who has been cut off too often isn't answered
            line = std::make_unique<SealedLine>(host.dial({}));
            host.pass(0.1);
            line->receive();
            const Identity identity;
            wire::Hello hello{.door = inventor.random.range(0, 3) ? wire::Door::rooms : wire::Door::chat,
                              .userID = "0" + std::to_string(inventor.random.range(1'000'000, 10'000'000)),
                              .isPassing = true,
                              .key = identity.key()};
            hello.signature = identity.sign(wire::toSign(line->name(), hello));
            line->send(encode<wire::Request>(hello), wire::Delivery::ordered);
            line->send(encode<wire::Request>(wire::JoinNamed{"7"}), wire::Delivery::ordered);
        }
        const Bytes message = encode(inventor.message<wire::Request>());
        line->send(inventor.random.range(0, 8) ? message : inventor.spoilt(message), wire::Delivery::ordered);
        while (line->receive()) {
        }
        if (i % 10 == 0) frames(1);
    }
    line.reset();
    seconds(1);
    EXPECT_TRUE(rooms(0).isInRoom() && rooms(1).isInRoom());
    EXPECT_EQ(rooms(0).players().size(), 2u);
    EXPECT_EQ(host.service.guestCount(), 2u);
    EXPECT_EQ(host.service.roomCount(), 1u);
}

/// A service that means harm, or has lost its mind: the game goes on.
TEST_F(FuzzTest, AGameBearsAnyService) {
    MadService service;
    addGame().network.useCarrier(service);
    for (int i = 0; i < rounds() / 4; ++i) {
        if (!rooms(0).isConnected()) rooms(0).connect();
        if (i % 10 == 0) frames(1);
    }
    EXPECT_GT(service.said, rounds() / 8);
}
