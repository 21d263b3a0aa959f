using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>The state that a player's owner sends every tick. This is a wire format: do not reorder the fields.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct PlayerNetworkedInput
{
    public int buttons;
    public Vector3 aimDirection;
    public Vector3 moveDirection;
    public Vector3 playerPosition;

    /// <summary>Degrees, 0 to 360.</summary>
    public Vector3 playerRotation;
    public float speed;

    // Flags are stored as 0 or 1.
    public int isGrounded;
    public int isWalking;
    public int isRunning;
    public int isJump;
    public int isFlying;
    public int isCrouched;
    public int isSwimming;
    public int isDead;
    public int isEating;
}
