#pragma once
#include <string>

// The parts of a state machine, known by number.

class IFSMTransition {
public:
    virtual ~IFSMTransition() = default;
    virtual int GetUniqueId() const = 0;
    virtual std::string ToString() const = 0;
};

class FSMTransition : public IFSMTransition {
public:
    explicit FSMTransition(int targetState) : mTargetState(targetState) {}
    int GetUniqueId() const override { return mTargetState; }
    std::string ToString() const override { return "Transition to " + std::to_string(mTargetState); }

private:
    int mTargetState;
};

// Leads nowhere; there is one.
class InvalidTransition : public IFSMTransition {
public:
    static const InvalidTransition& GetInvalidTransitionInstance() {
        static const InvalidTransition instance;
        return instance;
    }
    static bool IsValidTransition(const IFSMTransition* transition) {
        return transition && transition != &GetInvalidTransitionInstance();
    }
    int GetUniqueId() const override { return 0; }
    std::string ToString() const override { return "Invalid transition"; }

private:
    InvalidTransition() = default;
};

class IFSMState {
public:
    virtual ~IFSMState() = default;
    virtual int GetUniqueId() const = 0;
    virtual std::string ToString() const = 0;
    virtual void AddTransition(const IFSMTransition& transition, int state) = 0;
    virtual void DeleteTransition(const IFSMTransition& transition) = 0;
    virtual int GetNextState(const IFSMTransition& transition) const = 0;
    virtual void DoBeforeEntering() = 0;
    virtual void DoBeforeLeaving() = 0;
    virtual void Reason() = 0; // whether to leave
    virtual void Act() = 0;
};

class IFSMSystem {
public:
    virtual ~IFSMSystem() = default;
    virtual IFSMState* CurrentState() const = 0;
    virtual void PerformTransition(const IFSMTransition& transition) = 0;
    virtual std::string ToString() const = 0;
};

class IFSMHost {
public:
    virtual ~IFSMHost() = default;
    virtual std::string ToString() const = 0;
};
