namespace Tamberlyn.Session;

public sealed partial class SessionServer
{
    MemoryBudget? memory;

    /// <summary>The parent of every session's budget.</summary>
    internal MemoryBudget Memory => memory ??= new MemoryBudget(options.MaxMemoryBytes);
}
