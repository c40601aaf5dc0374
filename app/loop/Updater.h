// The transition table of a loop: for a state and a message, the next state and the commands.
//
//     table.In<Model::Closed>()
//         .On<Msg::Knock>(Model::open(), {Cmd::greet()})
//         .On<Msg::Unlock>([](const Msg::Unlock& msg, House& house) -> Transition { … })
//         .Ignore<Msg::Close>();
//
// A rule that is a function takes what it needs, in any order: the message, the state, any of the table's context.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <tuple>
#include <vector>

namespace app {

template <class Model, class Cmd> struct TransitionOf {
    static TransitionOf Stay(std::vector<Cmd> commands = {}) { return {std::nullopt, std::move(commands)}; }

    std::optional<Model> next; // none: the state stays
    std::vector<Cmd> commands;
    std::function<void()> afterwards; // for callbacks, which must find the next state stored
};

template <class Model, class Msg, class Cmd, class... Context> class Updater {
public:
    using Transition = TransitionOf<Model, Cmd>;
    using Rule = std::function<std::optional<Transition>(const Msg&, const Model&, Context...)>;

    // The rules of one state.
    template <class State> class Handler {
    public:
        Handler(Updater& table, int state) : table(table), state(state) {}

        template <class Message> Handler On(Model next, std::vector<Cmd> commands = {}) {
            return Add(Message::kind, Constant({std::move(next), std::move(commands)}));
        }
        template <class Message> Handler Stay(std::vector<Cmd> commands) {
            return Add(Message::kind, Constant(Transition::Stay(std::move(commands))));
        }
        template <class Message> Handler Ignore() { return Stay<Message>({}); }

        template <class Message, class Lambda>
            requires std::is_empty_v<Lambda>
        Handler On(Lambda rule) {
            return On<Message>(+rule);
        }
        template <class Message, class Answer, class... Needs> Handler On(Answer (*rule)(Needs...)) {
            return Add(Message::kind, [rule](const Msg& msg, const Model& model, Context... context) {
                const std::tuple<const Message&, const State&, Context...> offered(*msg.template As<Message>(), StateOf(model),
                                                                                   context...);
                return rule(std::get<Needs>(offered)...);
            });
        }

    private:
        static const State& StateOf(const Model& model) {
            if constexpr (std::is_same_v<State, Model>) return model;
            else return *model.template As<State>();
        }
        Handler Add(typename Msg::Case message, Rule rule) {
            table.Add({state, message}, std::move(rule));
            return *this;
        }

        Updater& table;
        int state;
    };

    template <class State> Handler<State> In() { return {*this, int(State::kind)}; }
    // These rules are asked first. One that answers none passes the message on to the state's own.
    Handler<Model> InEveryState() { return {*this, everyState}; }

    // None if there is no rule. Storing the state and running the commands is the caller's job.
    std::optional<Transition> handle(const Msg& msg, const Model& model, Context... context) const {
        for (const int state : {everyState, model.Index()}) {
            const auto rule = rules.find({state, msg.Kind()});
            if (rule == rules.end()) continue;
            if (auto transition = rule->second(msg, model, context...)) return transition;
        }
        return std::nullopt;
    }

    // Whether this state itself has a rule for the message.
    bool WaitsFor(typename Model::Case state, typename Msg::Case message) const { return rules.contains({int(state), message}); }

private:
    using Key = std::pair<int, typename Msg::Case>;
    static constexpr int everyState = -1;

    static Rule Constant(Transition transition) {
        return [transition](const Msg&, const Model&, Context...) { return transition; };
    }
    void Add(Key key, Rule rule) {
        if (!rules.emplace(key, std::move(rule)).second) throw std::logic_error("two rules for one state and message");
    }

    std::map<Key, Rule> rules;
};

}
