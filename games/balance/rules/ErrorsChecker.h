// Judges each pin, and names the kind of error that calls for help. Its counts go on from level to level.
#pragma once

namespace balance {

class ErrorsChecker {
public:
    enum class ErrorType { None, ToManyActions, WrongPinRepeatedly, WrongPinInSorter };

    ErrorType CheckPinActionAndGetError(bool correct, bool inSorter, int slotsCount) {
        ++pinActionsCount;
        wrongPins = correct ? 0 : (wrongPins + 1) % maxWrongPinsRepeatedly;
        if (correct) return ErrorType::None;
        if (pinActionsCount >= slotsCount + pinActionsOverCup) {
            pinActionsCount = pinActionsOverCup = 0;
            return ErrorType::ToManyActions;
        }
        if (wrongPins == 0) return ErrorType::WrongPinRepeatedly;
        return inSorter ? ErrorType::WrongPinInSorter : ErrorType::None;
    }

private:
    static constexpr int maxWrongPinsRepeatedly = 3;

    int pinActionsCount = 0, wrongPins = 0;
    int pinActionsOverCup = 1; // granted only the first time
};

}
