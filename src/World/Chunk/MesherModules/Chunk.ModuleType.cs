namespace Tamberlyn.World;

public partial class Chunk
{
    /// <summary>How chunks are meshed and drawn.</summary>
    public enum ModuleType
    {
        Array2D,
        Array2DShadow,
        Default,
        DefaultShadow,
        Cool,
        Array2DCoolGreedy,
        /// <summary>Only valid in the build configuration, where it means that no type is forced.</summary>
        DefaultNoOverride,
    }
}
