using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>Values of any type, made of what exists in the world and is defined in the game, most of them around one <see cref="Place"/>.</summary>
sealed class RandomValues(Runner runner, Random random)
{
    const int PlaceRadius = 6;
    const int MaxDepth = 4;

    public static readonly int[] Blocks = [.. Enumerable.Range(0, BlockDataBase.MAX_BLOCK_ID + 1).Where(BlockChange.IsPlaceable)];

    static readonly int[] ids =
    [
        .. Blocks, .. ItemDataBase.dataBase.OfType<ItemData>().Select(static item => item.GetID()),
        .. CreatureDataBase.All.Select(static creature => creature.id), .. CharacterDataBase.All.Select(static villager => villager.id),
    ];

    Vector3Int[] things = [];

    public Vector3Int Place { get; private set; }

    /// <summary>The next messages are about the box, most of them about one thing in it: a player, a creature or another object, or a block of any kind.</summary>
    public void ChoosePlace(CellBox box)
    {
        var objects = SceneObject.FindAll<NetworkObject>().Select(static target => Vector3Int.CellOf(target.Transform.Position)).Where(box.Contains);
        things = [.. box.GroupBy(GetBlock).Select(kind => Pick(kind.ToArray())), .. objects];
        Place = Pick(things);
    }

    public object? Create(Type type, int depth = 0)
    {
        if (type == typeof(string))
            return PickText();
        if (ForgedCalls.IsReference(type))
            return random.Next(20) == 0 ? null : PickObject(type);
        if (type.GetElementType() is { } item)
        {
            // The server disconnects the sender of a larger call than the game makes.
            var array = Array.CreateInstance(item, Pick([0, 1, 6, 30, item.IsPrimitive || depth > 0 ? ChestInteractEntity.SlotCount : 30]));
            for (var i = 0; i < array.Length; i++)
                array.SetValue(Create(item, depth + 1), i);
            return array;
        }
        if (type == typeof(PlayerRef))
            return Pick(runner.ActivePlayers);
        if (type == typeof(bool))
            return random.Next(2) == 0;
        if (type.IsEnum)
            return Pick(Enum.GetValues(type).Cast<object>().ToArray());
        if (type == typeof(float))
            return PickFloat();
        if (type == typeof(ulong))
            return new InventorySave { thingId = (ushort)Pick(ids), count = (byte)random.Next(64) }.AsULong();
        if (type.IsPrimitive)
            return Convert.ChangeType(PickInteger() & (long)Math.Min(Convert.ToDouble(type.GetField(nameof(int.MaxValue))!.GetValue(null)), long.MaxValue / 2), type);
        if (type == typeof(Vector3))
            return random.Next(3) == 0 ? new Vector3(PickFloat(), PickFloat(), PickFloat()) : PickPosition();
        if (type == typeof(Vector3Int))
            return PickCell();
        if (type == typeof(Quaternion))
            return Quaternion.CreateFromAxisAngle(Vector3.UnitY, random.NextSingle() * MathF.Tau);
        if (type.IsValueType)
            return ForgedCalls.CreateStruct(type, field => Create(field, depth + 1));
        // A part of a record.
        if (depth > MaxDepth || random.Next(8) == 0 || type.GetConstructor([]) is not { } constructor)
            return null;
        var part = constructor.Invoke([]);
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (!field.IsInitOnly && random.Next(4) > 0)
                field.SetValue(part, Create(field.FieldType, depth + 1));
        return part;
    }

    public string PickText() => random.Next(6) switch
    {
        0 or 1 => PlayerEntity.Instance?.Nickname ?? "",
        2 => Pick(PlayerEntity.All.Select(static player => player.Nickname).Append(MechanismsSystem.TrapName).Append(SessionManager.WorldName).ToArray()),
        3 => Pick(ConsoleManager.Commands.Values.Select(static command => $"{command.Name} {command.Example}".Trim()).ToArray()),
        4 => Pick(PlayerEntity.All.Select(static player => player.Guid).Append("").ToArray()),
        _ => Pick(VehicleDatabase.Instance.vehicles.Select(static vehicle => vehicle.id).Append(new string('\u202E', 40)).ToArray()),
    };

    float PickFloat() => Pick([0, 1, 10, 100, 1000]) * (random.NextSingle() * 2 - 1);

    long PickInteger() => random.Next(8) switch
    {
        0 or 1 => random.Next(3), 2 or 3 => random.Next(100), 4 or 5 => Pick(ids), 6 => BlockUtil.GetIndexByWorldPosition(PickCell()), _ => ushort.MaxValue,
    };

    public Vector3 PickPosition() => PickCell() + new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector3(0.5f);

    public Vector3Int PickCell() => random.Next(4) switch
    {
        0 => Place + new Vector3Int(random.Next(-PlaceRadius, PlaceRadius + 1), random.Next(-2, PlaceRadius), random.Next(-PlaceRadius, PlaceRadius + 1)),
        1 => Pick(things),
        _ => Place,
    };

    /// <summary>Half the time the one that is nearest to the place.</summary>
    public NetworkObject? PickObject(Type behaviour)
    {
        var found = ForgedCalls.FindTargets(runner, behaviour).ToArray();
        return found.Length == 0 ? null : random.Next(2) == 0 ? found.MinBy(target => Vector3.DistanceSquared(target.Transform.Position, Place)) : Pick(found);
    }

    /// <summary>Also where this peer has generated nothing, because it has downloaded the changes.</summary>
    public static ushort GetBlock(Vector3Int cell) => NetworkManager.GetCurrentBlock(cell)?.Block ?? BlockDataBase.AirID;

    public T Pick<T>(IReadOnlyList<T> values) => values[random.Next(values.Count)];

    public static string Describe(object? value) => value switch
    {
        null => "null",
        NetworkObject target => target.Name,
        Array array => $"{array.Length} {(array.Length > 0 ? Describe(array.GetValue(0)) : "")}",
        _ => $"{value}",
    };
}
