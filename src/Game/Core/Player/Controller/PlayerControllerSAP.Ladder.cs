namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>Only who goes this straight towards a ladder or away from it climbs: the part of the way that leads there.</summary>
    const float STAIR_INTERACTION_ANGLE = 0.9f;

    /// <summary>The side at which the ladder hangs.</summary>
    byte ladderSide;

    /// <summary>Whoever comes to a ladder holds on to it.</summary>
    void ChangeStairMoveState()
    {
        var cell = Vector3Int.CellOf(Transform.Position);
        var isThere = FindLadder(cell) || FindLadder(cell + Vector3Int.Up);
        if (isThere && playerMoveState == PlayerMoveState.Walk)
            playerMoveState = PlayerMoveState.Stair;
        else if (!isThere && playerMoveState == PlayerMoveState.Stair)
            playerMoveState = PlayerMoveState.Walk;
    }

    bool FindLadder(Vector3Int cell)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        if (BlockDataBase.Get(id) is not { collider: BlockCollider.Stair })
            return false;
        ladderSide = state;
        return true;
    }

    /// <summary>Towards the ladder is up, away from it down, across it sideways; who jumps slides down.</summary>
    void Climb(ref Vector3 way)
    {
        var towards = ladderSide switch { 0 => -way.Z, 1 => -way.X, 2 => way.Z, 3 => way.X, _ => 0 };
        var straight = STAIR_INTERACTION_ANGLE * way.Length();
        if (MathF.Abs(towards) > straight)
        {
            velocity.Y = MathF.Sign(towards) * playerConfigData.stairSpeed * deltaPhys;
            playerStateData.isJumping = false;
            if (!playerStateData.isGrounded)
                way = default;
        }
        else
            velocity.Y = playerStateData.isJumping ? playerConfigData.stairGravity * deltaPhys : 0;
    }
}
