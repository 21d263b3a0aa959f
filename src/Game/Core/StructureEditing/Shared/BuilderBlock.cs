namespace Tamberlyn.Game;

/// <summary>A block as the palette gives it.</summary>
/// <param name="Id">A half block has the id of its full block plus 1000.</param>
/// <param name="Rotation">Laid out like <see cref="CellState"/>, but one quarter turn ahead of the stored state.</param>
public readonly record struct BuilderBlock(int Id, int Rotation)
{
    const int HalfIdOffset = 1000;

    public ushort StoredId => (ushort)(Id > HalfIdOffset ? Id - HalfIdOffset : Id);

    public byte StoredState => CellState.WithQuarterTurns(Id > HalfIdOffset ? Rotation | CellState.Half : Rotation, Rotation - 1);

    /// <summary>The half bit also marks open doors and liquid sources, so it only counts for blocks that have a half.</summary>
    public static BuilderBlock FromStored(int id, int state) => new(
        CellState.IsHalf(state) && BlockDataBase.Get(id + HalfIdOffset) is not null ? id + HalfIdOffset : id,
        CellState.WithQuarterTurns(state, state + 1));
}
