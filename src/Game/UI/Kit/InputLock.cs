namespace Tamberlyn.Game;

/// <summary>Blocks a kind of input for as long as at least one owner holds the lock. Acquiring or releasing twice has no further effect.</summary>
public sealed class InputLock
{
    /// <summary>Blocks moving, looking and interacting, and frees the cursor. Backs <see cref="LocalPlayer.inputEnable"/>.</summary>
    public static readonly InputLock Player = new();

    /// <summary>Blocks gameplay keys only. Backs <see cref="KeyboardInput.IsInputEnable"/>.</summary>
    public static readonly InputLock Keyboard = new();

    readonly List<object> owners = [];

    // Modal screens release the lock themselves, and some of them outlive the world.
    InputLock() => WorldLifetime.Ended += () =>
    {
        foreach (var owner in owners.Where(static owner => owner is not ModalScreen).ToArray())
            Release(owner);
    };

    /// <summary>Raised when <see cref="IsLocked"/> changes.</summary>
    public event Action? Changed;

    public bool IsLocked => owners.Count > 0;

    /// <summary>In the order in which they acquired the lock.</summary>
    public IReadOnlyList<object> Owners => owners;

    public void Acquire(object owner)
    {
        if (owners.Contains(owner))
            return;
        owners.Add(owner);
        if (owners.Count == 1)
            SafeEvent.Raise(Changed);
    }

    public void Release(object owner)
    {
        if (owners.Remove(owner) && owners.Count == 0)
            SafeEvent.Raise(Changed);
    }

    public void SetHeld(object owner, bool isHeld)
    {
        if (isHeld)
            Acquire(owner);
        else
            Release(owner);
    }
}
