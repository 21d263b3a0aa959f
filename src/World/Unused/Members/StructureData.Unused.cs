/*
 * Widens each byte ID to ushort at the same index, then empties the byte array, so that a second
 * call only logs and returns.
 */
namespace Tamberlyn.World;

public sealed partial class StructureData
{
    /// <summary>Converts legacy (v1) block data.</summary>
    public void FixIDs()
    {
        if (_dataBacking is not { Length: > 0 })
        {
            Log.Info("Structure does not have byte-type data (v1) and cannot be converted");
            return;
        }
        dataV2 = Array.ConvertAll(_dataBacking, id => (ushort)id);
        _dataBacking = [];
        useLegacyIDs = false;
    }
}
