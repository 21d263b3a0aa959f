namespace Tamberlyn.Game;

/// <summary>What dragging in the 3D view does.</summary>
public enum BuilderMode : byte
{
    Camera,
    Build,
    Destroy,

    /// <summary>The primary button builds and the secondary button removes.</summary>
    BuildDestroy,
}
