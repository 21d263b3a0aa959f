namespace Tamberlyn.Game;

/// <summary>The root record of the player's structure file.</summary>
public sealed class BuilderStructuresSaveData
{
    public JsonStructure?[]? structures;
}
