namespace Tamberlyn.Game;

/// <summary>The kinds of things that are held differently.</summary>
public enum HeldKind { Item, Block, Torch, Tool, Rod, Shield, Bow, Crossbow, Spear, Staff, Blaster }

/// <summary>Where each kind of thing sits in the hand. Loaded from "Settings/HeldPoses".</summary>
public sealed class HeldPoses : EngineObject
{
    public const string Path = "Settings/HeldPoses";

    /// <summary>Relative to the hand holder. The rotation is in Euler degrees.</summary>
    public sealed class Pose
    {
        public Vector3 position;
        public Vector3 rotation;
        public float scale = 1;
    }

    public sealed class Entry
    {
        public Pose first = new();
        public Pose third = new();

        /// <summary>The first-person pose of a fully charged weapon.</summary>
        public Pose? drawn;

        /// <summary>Where a flame or a fishing line is attached, in the model's space.</summary>
        public Vector3 tip;
    }

    public Dictionary<HeldKind, Entry> kinds = [];

    /// <summary>Ranged weapons that are recognized by a word in their model's name. All others are blasters.</summary>
    static readonly HeldKind[] namedRangedKinds = [HeldKind.Crossbow, HeldKind.Bow, HeldKind.Spear, HeldKind.Staff];

    public static void Register()
    {
        DataReader.RegisterConverter<Dictionary<HeldKind, Entry>>(static node => node.Entries.ToDictionary(
            static entry => Enum.TryParse<HeldKind>(entry.Key, out var kind) ? kind : throw entry.Value.Error($"'{entry.Key}' is not a kind of held thing"),
            static entry => DataReader.Read<Entry>(entry.Value)));
        Assets.Register(Path, static () => DatabaseFile.Load<HeldPoses>(Path));
    }

    public static Entry Get(BaseData data) => Assets.Load<HeldPoses>(Path)?.kinds.GetValueOrDefault(GetKind(data)) ?? new();

    public static HeldKind GetKind(BaseData data) => data switch
    {
        BlockData block => block == BlockDataBase.Instance.torch ? HeldKind.Torch : HeldKind.Block,
        ItemRangedData weapon => namedRangedKinds.FirstOrDefault(kind => weapon.prefab?.Name.Contains(kind.ToString(), StringComparison.Ordinal) == true, HeldKind.Blaster),
        ItemArmorsData { armorType: ItemArmorsData.ArmorType.Shield } => HeldKind.Shield,
        // Ammunition is a weapon that does not wear out.
        ItemWeaponData { maxDurability: > 0 } or ItemToolsData => HeldKind.Tool,
        _ => data == ItemDataBase.Instance?.rod ? HeldKind.Rod : HeldKind.Item,
    };
}
