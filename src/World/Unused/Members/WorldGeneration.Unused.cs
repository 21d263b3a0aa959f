namespace Tamberlyn.World;

public static partial class WorldGeneration
{
    public sealed partial class BulkUpdateBlocks
    {
        public int Count => data.Count;

        /// <summary>Serializes the batch for other players.</summary>
        public byte[] GetNetworkData() => BlockChange.Write(data);
    }
}
