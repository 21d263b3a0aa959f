using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Circular map areas that would override generation. Nothing adds any.</summary>
public sealed partial class WorldEntity
{
    public static ConcurrentBag<CircularDecal> MountainDecals = [];
    public static ConcurrentBag<CircularDecal> SnowDecals = [];

    /// <summary>Areas in which no structures are generated.</summary>
    public static ConcurrentBag<CircularDecal> NoStructuresDecal { get => MapZones.NoStructures; set => MapZones.NoStructures = value; }

    [ModuleInitializer]
    internal static void ResetDecalsOnWorldEnd() => WorldLifetime.Ended += ClearDecals;

    internal static void ClearDecals() => (MountainDecals, SnowDecals, NoStructuresDecal) = ([], [], []);
}
