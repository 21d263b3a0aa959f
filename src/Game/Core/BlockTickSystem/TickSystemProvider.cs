namespace Tamberlyn.Game;

public static partial class TickSystemProvider
{
    /// <summary>The scheduler of the current world.</summary>
    public static ITickSystem? TickSystem { get; internal set; }
}
