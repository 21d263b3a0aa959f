namespace Tamberlyn.Session;

[Flags]
enum SpawnFlags : byte
{
    None = 0,
    IsAvatar = 1,
    HasTransform = 2,

    /// <summary>Set by the server, never taken from the spawner.</summary>
    SpawnedByMaster = 4,
}
