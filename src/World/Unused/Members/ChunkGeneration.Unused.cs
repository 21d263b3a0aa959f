/*
 * Exports the hidden map as an object array for saving.
 */
namespace Tamberlyn.World;

public static partial class ChunkGeneration
{
    public static object[] GetHiddenMapSave()
    {
        // Must run first, as spreading a null map would throw.
        InitDefaultHiddenMap();
        return SafeGetHiddenMapSave([.. HiddenMapSave!]);
    }
}
