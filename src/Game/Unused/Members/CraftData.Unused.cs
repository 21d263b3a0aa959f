/*
 * Lets callers replace the output item, or clear it with null.
 */
namespace Tamberlyn.Game;

public sealed partial class CraftData
{
    public void SetOutput(BaseData? output) => outputItem = output;
}
