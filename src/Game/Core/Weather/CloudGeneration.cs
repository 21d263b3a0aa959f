namespace Tamberlyn.Game;

/// <summary>The layer of clouds.</summary>
public sealed partial class CloudGeneration : Component
{
    public static CloudGeneration? Instance;

    protected override void OnCreate() => Instance = this;
}
