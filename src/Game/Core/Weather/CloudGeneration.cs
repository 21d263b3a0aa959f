/*
 * Makes the cloud layer reachable through Instance, which the latest created component takes over.
 */
namespace Tamberlyn.Game;

/// <summary>The layer of clouds.</summary>
public sealed partial class CloudGeneration : Component
{
    public static CloudGeneration? Instance { get => field.OrNull(); set; }

    protected override void OnCreate() => Instance = this;
}
