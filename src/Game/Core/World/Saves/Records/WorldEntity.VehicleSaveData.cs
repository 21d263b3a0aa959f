namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>The saved state of one vehicle. Field names and order are part of the file format.</summary>
    [Serializable]
    public struct VehicleSaveData
    {
        /// <summary>The owner's nickname.</summary>
        public string ownerName;
        public string id;
        public Vector3 pos;

        /// <summary>In degrees.</summary>
        public Vector3 eulerRot;
        public float durability;

        /// <summary>The owner's user id. Older saves lack it.</summary>
        public string? ownerId;

        /// <summary>The <see cref="PlayerSave.addressId"/> of the guest who got it. 0 for the host, and in older saves.</summary>
        public long addressId;
    }
}
