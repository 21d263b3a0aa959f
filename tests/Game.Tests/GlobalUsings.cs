global using System.Numerics;
global using Tamberlyn.Engine;
global using Tamberlyn.Common;
global using Tamberlyn.World;
