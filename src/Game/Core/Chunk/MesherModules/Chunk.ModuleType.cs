namespace Tamberlyn.Game;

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
        /// <summary>Only in the build configuration: nothing is forced.</summary>
        DefaultNoOverride,
    }
}
