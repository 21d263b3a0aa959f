using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Arguments and lookups that the drive commands of several areas share.</summary>
public static class DriveArguments
{
    /// <summary>The local player. Fails the step if there is none.</summary>
    public static PlayerEntity Player => PlayerEntity.Instance ?? throw new DriveException("there is no player; use 'wait-for world = ready' first");

    public static LocalPlayer Local => Player.Local!;

    /// <summary>The cell that contains the local player's feet.</summary>
    public static Vector3Int PlayerCell => Vector3Int.CellOf(Player.Transform.Position + Vector3.UnitY / 4);

    /// <summary>Parses X Y Z. A coordinate such as ~ or ~-2 is relative to <see cref="PlayerCell"/> at the time the step runs.</summary>
    public static Func<Vector3Int> Cell(this DriveLine line, int index)
    {
        var (x, y, z) = (ReadCoordinate(line, index, static () => PlayerCell.X), ReadCoordinate(line, index + 1, static () => PlayerCell.Y),
            ReadCoordinate(line, index + 2, static () => PlayerCell.Z));
        return () => new Vector3Int(x(), y(), z());
    }

    public static BlockData FindBlock(string name) => DefinitionLibrary.Instance.FindBlock(name) ?? throw new DriveException($"there is no block '{name}'");

    /// <summary>Where an item and a block share a name, the item is returned.</summary>
    public static BaseData FindItemOrBlock(string name) =>
        DefinitionLibrary.Instance.FindItem(name) ?? (BaseData?)DefinitionLibrary.Instance.FindBlock(name) ?? throw new DriveException($"there is no item or block '{name}'");

    static Func<int> ReadCoordinate(DriveLine line, int index, Func<int> getOrigin)
    {
        if (line.Word(index) is not ['~', .. var offsetText])
        {
            var absolute = line.Integer(index);
            return () => absolute;
        }
        var offset = 0;
        return offsetText.Length == 0 || int.TryParse(offsetText, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out offset)
            ? () => getOrigin() + offset
            : throw line.Error($"'{line.Word(index)}' is not a coordinate");
    }
}
