namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>The player climbs only if at least this fraction of the movement is towards or away from the ladder (a cosine).</summary>
    const float STAIR_INTERACTION_ANGLE = 0.9f;

    /// <summary>The ladder block's rotation.</summary>
    byte ladderSide;

    /// <summary>Enters the ladder state on reaching a ladder, and leaves it afterwards.</summary>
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

    /// <summary>Moving towards the ladder climbs up, moving away climbs down, and jumping slides down. Sideways movement is unchanged.</summary>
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
