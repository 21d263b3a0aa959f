/*
 * Starts an effect on the first star, so _stars must not be empty.
 */
namespace Tamberlyn.Game;

public sealed partial class StarsController
{
    public void TestFall() => _stars[0].StartFalling();

    public void TestFlicker() => _stars[0].StartFlicker();
}
