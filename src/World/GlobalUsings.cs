global using System.Numerics;
global using System.Runtime.CompilerServices;
global using Tamberlyn.Engine;
global using Tamberlyn.Common;
global using Tamberlyn.Game;
