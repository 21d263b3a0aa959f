namespace Tamberlyn.Session;

/// <summary>A limit on the bytes that the server holds for a connection, a session or all sessions. A charge also counts against the parents.</summary>
sealed class MemoryBudget(long limit, MemoryBudget? parent = null)
{
    public MemoryBudget? Parent => parent;

    public long Used { get; private set; }

    public bool HasSpace(long bytes) => bytes <= 0 || Used + bytes <= limit && parent?.HasSpace(bytes) != false;

    public bool TryCharge(long bytes)
    {
        if (!HasSpace(bytes))
            return false;
        Charge(bytes);
        return true;
    }

    /// <summary>Charges without checking the limit, for memory that moves over from another budget.</summary>
    public void Charge(long bytes)
    {
        Used += bytes;
        parent?.Charge(bytes);
    }

    public void Release(long bytes) => Charge(-bytes);
}
